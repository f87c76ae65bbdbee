using Engine.Assets;
using Kav.Assets.Data;

namespace Kav.Minigames.Match3;

/// <summary>The asset that holds one level.</summary>
public sealed record LevelContainer(LevelData levelData) : ICheckedRecord
{
    private const int MostColumns = 9;
    private const int MostRows = 8;

    public IEnumerable<string> Faults()
    {
        var (level, data) = (levelData, Match3Data.Load());

        if (!(0 < level.star1 && level.star1 < level.star2 && level.star2 < level.star3))
            yield return "The three medals need rising scores above 0.";

        if (level.limit < 1 || level.fields.Length == 0 || level.targets.Length == 0)
            yield return "A level needs a limit, a field and a goal.";

        // With three, a cascade may never end.
        if (level.colorLimit < 4 || level.colorLimit > data.Colours.Length)
            yield return $"A level has from 4 to {data.Colours.Length} colours.";

        foreach (var target in level.targets.Where(target => !target.IsKnown))
            yield return $"There is no goal {target.name}.";

        var pictures = level.fields.Select(one => $"match3/number/{one.bombTimer}").Append(level.Card).Append($"match3/room/{level.Room}");

        var faults = RecordFaults.MissingPictures(pictures)
            .Concat(level.fields.Select(one => FaultOf(one, data)).OfType<string>()).ToList();

        foreach (var fault in faults)
            yield return fault;

        // Where all goals are layers, the last of these ends the round.
        if (faults.Count == 0 && level.targets.All(target => target.Block is >= SquareTypes.SugarSquare and <= SquareTypes.JellyBlock)
            && LayersOfGoals(data) * data.LayerScore < level.star3)
            yield return "Whoever meets all of its goals misses gold.";
    }

    private string? FaultOf(FieldData field, Match3Data data)
    {
        var rows = field.Rows();

        if (rows.Length is 0 or > MostRows || rows.Any(row => row.Length != rows[0].Length || row.Length > MostColumns))
            return $"A board is a rectangle of at most {MostColumns} by {MostRows} signs.";

        if (rows.SelectMany(row => row).FirstOrDefault(sign => !data.Legend.ContainsKey(sign)) is not '\0' and var strange)
            return $"The legend has no sign '{strange}'.";

        var pairs = field.Teleports.Concat(field.Separators).Concat(field.Buried);

        foreach (var place in pairs.SelectMany(pair => new[] { pair.From, pair.To }))
        {
            if (rows.ElementAtOrDefault((int)place.Y)?.ElementAtOrDefault((int)place.X) is not { } sign
                || data.Legend.GetValueOrDefault(sign) is null or { block: SquareTypes.NONE })
                return $"There is no square at {place}.";
        }

        return BoardOf(field, data).squaresArray.FirstOrDefault(square => square is { IsFixture: false, sequence.Count: 0 }) is { } stranded
            ? $"No piece can reach {stranded.Place}: its way runs in a circle."
            : null;
    }

    private int LayersOfGoals(Match3Data data) =>
        (from field in levelData.fields
         from square in BoardOf(field, data).squaresArray
         from target in levelData.targets
         where square.IsWantedBy(target)
         select Math.Max(square.LayersOf(target.Block), 1)).Sum();

    private FieldBoard BoardOf(FieldData field, Match3Data data) =>
        new(field, new BoardRules(levelData, data, Match3Data.Scriptable<AdditionalSettings>(), new(), new Dice(0)));
}

/// <summary>The asset that holds levels as one list, from level 1 on.</summary>
public sealed record LevelScriptable(LevelData[] levels);

/// <summary>Finds the match-3's levels. A level's number is ten times its mode, plus its zone, plus 11.</summary>
public static class ScriptableLevelManager
{
    public static int NumberOf(int mode, int zone) => mode * 10 + zone + 11;

    public static bool Has(int level) => Find(level) is not null;

    /// <summary>A level that does not exist is stood in for by the first of its mode, or else by the very first.</summary>
    public static LevelData LoadLevel(int level) => Find(level) ?? Find(level / 10 * 10 + 1) ?? Find(NumberOf(0, 0))!;

    private static LevelData? Find(int level) =>
        (AssetStore.Current.TryLoad<LevelContainer>($"{Match3Data.Folder}/Levels/Level_{level}.asset")?.levelData
            ?? AssetStore.Current.TryLoad<LevelScriptable>($"{Match3Data.Folder}/Levels/LevelScriptable.asset")?.levels
                .ElementAtOrDefault(level - 1)) is { } found
            ? found with { levelNum = level }
            : null;
}

internal sealed class LevelContainerReader : DataAssetReader<LevelContainer>;

internal sealed class LevelScriptableReader : DataAssetReader<LevelScriptable>;
