using Kav.Battle.Rules;

namespace Kav.DevTools.Battles;

public enum EnvTableLoadState { NotLoaded, Loading, Loaded }

// The stats of actors at every level, as files for a spreadsheet.
public sealed partial class BattleStageTestEnvironment
{
    public const string DumpFolder = "statData";

    private const int HighestDumpedLevel = 200;

    private static readonly StatType[] DumpedStats =
        [StatType.atk_power, StatType.def_power, StatType.max_hp, StatType.heal_power, StatType.acc, StatType.eva, StatType.recovery];

    /// <summary>The heroes to dump, as ids separated by spaces. The lists of personas and monsters have the same form.</summary>
    public string heroIDStr = "";

    public string personaIDStr = "";
    public string mobIDStr = "";

    /// <summary>Fetches the tables of an environment anew, unless that is under way.</summary>
    public static async Task LoadTable(string envKey)
    {
        if (Kept.loadTableState == EnvTableLoadState.Loading)
            return;

        Kept.loadTableState = EnvTableLoadState.Loading;

        try
        {
            await Tables.LoadTablesByCdn(forceReload: true, envKey, nonPlayMode: true);
            Kept.loadTableState = EnvTableLoadState.Loaded;
        }
        catch
        {
            Kept.loadTableState = EnvTableLoadState.NotLoaded;
            throw;
        }
    }

    public static string StatToString(ACTOR_TYPE actorType, int id) =>
        "LV\tATK\tDEF\tHP\tHEAL\tACC\tEVA\tRECOV\n" + string.Concat(Enumerable.Range(1, HighestDumpedLevel).Select(level =>
        {
            var stats = GameStat.CreateStatDictionaryFromTable(actorType, id, level);
            return $"{level}\t{string.Join('\t', DumpedStats.Select(stat => stats[stat]))}\n";
        }));

    /// <summary>Writes one file for each id into the data folder, and answers how many. With one bad id it writes none.</summary>
    public int DoDataPull()
    {
        List<(string Name, string Text)> files =
        [
            .. Dumps("hero", ACTOR_TYPE.HERO, Tables.HeroBasicTable, heroIDStr),
            .. Dumps("persona", ACTOR_TYPE.PERSONA, Tables.PersonaBasicTable, personaIDStr),
            .. Dumps("mob", ACTOR_TYPE.MONSTER, Tables.MonsterBasicTable, mobIDStr),
        ];

        var folder = Directory.CreateDirectory(DataFolder.Current.PathOf(DumpFolder)).FullName;
        files.ForEach(file => SafeFile.WriteText(Path.Combine(folder, file.Name), file.Text));
        return files.Count;
    }

    private static IEnumerable<(string, string)> Dumps(string kind, ACTOR_TYPE type, ActorBasicTable table, string ids) =>
        ids.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => int.TryParse(word, out var id) && table.ContainsKey(id)
            ? ($"{kind}_{id}.txt", StatToString(type, id))
            : throw new FormatException($"There is no {kind} '{word}'."));
}
