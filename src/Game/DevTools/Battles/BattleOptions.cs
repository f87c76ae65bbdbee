/*
 * Turns the words of the command line into one battle, either shown in the game or run without a
 * window. StageOption does the work: its Apply reads the squad and speed options itself, builds
 * the config and leaves either Show or Print with the launch to be run later. The other records
 * describe their words and, for squad and speed, parse them. Bad input ends in a FormatException
 * while the words are still being read, before a battle is set up.
 */
using Kav.Battle.Adventure;
using Kav.Battle.Scene;

namespace Kav.DevTools.Battles;

internal sealed record StageOption() : StartOption("stage", "ID", "Fights that stage or adventure node, by id or by number such as 1-4.")
{
    public override void Apply(Launch launch, string value)
    {
        // The tables must be there first, since stage, squad and speed are all looked up in them.
        Tables.LoadPackaged();
        var stageId = Find(value);
        var config =
            new CBattleSceneConfig { StageId = stageId, heroesInfoArr = SquadOption.Read(launch["squad"], stageId), Seed = launch.Seed };
        var speed = SpeedOption.Read(launch["speed"]);

        if (launch["headless"] is null)
            launch.Start = () => Show(config, speed);
        else
            launch.Headless = () => Print(config, speed);
    }

    /// <summary>
    /// An id is sought among the adventure nodes first, so a node wins over a campaign stage of the
    /// same id. A word such as 1-4 is no integer and is found by its title in the campaign table.
    /// </summary>
    internal static int Find(string stage) =>
        int.TryParse(stage, out var id) && Tables.CampaignAdvStageTable13[id] is not null ? id
        : Tables.CampaignStageTable13.Values.FirstOrDefault(
            row => row.stage_id == id || row.title3.Equals(stage, StringComparison.OrdinalIgnoreCase))?.stage_id
        ?? throw new FormatException($"There is no stage '{stage}'.");

    private static void Show(CBattleSceneConfig config, int speed)
    {
        var user = OfflineSession.LogIn(skipTutorial: false);
        user.PrefNewBattleSpdIdx = speed;
        user.SetPrefBattleEnableAutoPersonaSkill(true);
        BattleTestMode.IsOn = true;

        // A START node is fought without joining, since the join needs another node that leads to
        // the given one.
        if (Tables.CampaignAdvStageTable13[config.StageId] is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.START } node)
            JoinAdventureAt(node);

        UiBoot.RunStandalone();
        CSceneModel.Current.SetNextScene(SceneType.Battle, config);
    }

    private static void JoinAdventureAt(CampaignAdvStage13Data node)
    {
        var adventure = AdventureStageModel.Begin(node.stage_id);
        // If several nodes lead here, the first in the table is taken as the one before; if none
        // does, First throws.
        var before = Tables.CampaignAdvStageTable13.Values.First(row => row.next_id.Contains(node.adv_stage_id));

        adventure.ApplyChangesAdvStage(new() { changes = ADV_STAGE_CHANGES_TYPE_13.SHOW_SUB_STAGE, uid = node.adv_stage_id });
        adventure.ChooseAdvStage(before.adv_stage_id, node.adv_stage_id);
    }

    private static int Print(CBattleSceneConfig config, int speed)
    {
        CUserInfo.Instance.PrefNewBattleSpdIdx = speed;
        Console.WriteLine(new BareBattle(config).Finish());
        // The answer is 0 for a defeat as well as for a win; a battle that gets stuck throws out
        // of Finish instead.
        return 0;
    }
}

internal sealed record SquadOption()
    : StartOption(
        "squad", "HERO[+PERSONA],…[@LEVEL]", "who fights, such as linstock+argand,tisane@20; else those it is balanced for.", "stage")
{
    public static SpawnHeroInfo?[] Read(string? words, int stageId)
    {
        var (squads, pieces) = (ExpectedSquads.Load(), (words ?? "").Split('@'));
        var names = pieces[0].Split(',', StringSplitOptions.RemoveEmptyEntries);
        int? level = pieces.Length == 1 ? null
            : int.TryParse(pieces[1], out var given) && given > 0 ? given
            : throw new FormatException($"'{pieces[1]}' is no level.");

        if (names.Length > Limits.SquadSize)
            throw new FormatException($"A squad has at most {Limits.SquadSize} heroes.");

        var members = names.Select((name, slot) => Member(name.Split('+'), slot)).ToList();

        // Compares the ids that were found, so a hero given once by name and once by id is also
        // caught.
        if (members.DistinctBy(member => member.HeroId).Count() < members.Count)
            throw new FormatException("A hero can stand in a squad only once.");

        return squads.For(stageId, members.Count > 0 ? members : null, level);
    }

    // Without a persona of its own, a hero takes the first of its role.
    private static ExpectedSquads.Member Member(string[] names, int slot)
    {
        var hero = Actor(Tables.HeroBasicTable, names[0], "hero");
        var persona = names.Length > 1
            ? Actor(Tables.PersonaBasicTable, names[1], "persona")
            : Tables.PersonaBasicTable.Values.First(row => row.role == hero.role);
        return new(hero.actor_id, persona.actor_id, slot);
    }

    /// <summary>
    /// A name matches in any case, but an id only as it is written out: "7" finds actor 7, "07"
    /// does not.
    /// </summary>
    internal static ActorBasicTableData Actor(ActorBasicTable table, string name, string kind) =>
        table.Values.FirstOrDefault(row => row.repository.Equals(name, StringComparison.OrdinalIgnoreCase) || $"{row.actor_id}" == name)
        ?? throw new FormatException($"There is no {kind} '{name}'.");
}

internal sealed record SpeedOption() : StartOption("speed", "FACTOR", "one of the battle's speeds, such as 1.6.", "stage")
{
    /// <summary>The index of a speed factor among the battle's speeds.</summary>
    public static int Read(string? factor)
    {
        var speeds = Tables.ConfigTable12.Data.BattleSpeedOptions.ToList();
        // Without a word, the first speed is taken. The factor must equal a listed speed: if these
        // were 1, 1.6 and 2, "1.6" would give 1, while "3" would give -1 and be refused below.
        var index = factor is null ? 0 : float.TryParse(factor, out var speed) ? speeds.IndexOf(speed) : -1;
        return index >= 0 ? index : throw new FormatException($"--speed is one of {string.Join(", ", speeds)}.");
    }
}

/// <summary>
/// Has no Apply of its own; StageOption only looks whether the word is present.
/// </summary>
internal sealed record HeadlessOption() : StartOption("headless", null, "no window; prints result, seconds, stars and damage.", "stage");
