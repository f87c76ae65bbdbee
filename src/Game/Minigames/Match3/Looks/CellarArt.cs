using Engine.Assets.Pictures;

namespace Kav.Minigames.Match3;

/// <summary>The order in which the match-3's sprites are drawn, from the back.</summary>
internal static class Depth
{
    public const int Veil = 0;
    public const int Shadow = 1;
    public const int Cells = 2;
    public const int Rails = 3;
    public const int Corners = 4;
    public const int Buried = 5;
    public const int Floor = 6;
    public const int Marks = 7;
    public const int Pieces = 8;
    public const int Tape = 9;
    public const int Specials = 10;
    public const int Numbers = 11;
    public const int Moving = 12;
    public const int MovingNumbers = 13;
    public const int Effects = 14;
    public const int Fliers = 15;
}

/// <summary>The match-3's pictures and tints, found without building an address more than once.</summary>
public sealed class CellarArt(Match3Data data)
{
    private readonly Dictionary<(string Family, string Name), Picture> _pictures = [];
    private readonly Dictionary<int, Picture> _numbers = [];

    /// <summary>The picture <c>match3/FAMILY/NAME</c>, or <c>match3/FAMILY</c>.</summary>
    public Picture this[string family, string name = ""] =>
        _pictures.TryGetValue((family, name), out var known)
            ? known
            : _pictures[(family, name)] = Theme.Current.Picture($"match3/{family}/{name}".TrimEnd('/'))!;

    /// <summary>Gold for what has no colour.</summary>
    public Color TintOf(int color) => color >= 0 ? data.Colours[color].Tint : Color.FromRgb(0xFFC44D);

    public Picture Number(int number) =>
        _numbers.TryGetValue(number, out var known) ? known : _numbers[number] = this["number", $"{number}"];

    public Picture CrumbOf(Item item) =>
        this["fx/crumb", item is ItemSpiral ? "coal" : item.Combinable ? data.Colours[item.color].Name : "cheese"];

    public Picture PictureOf(Item item) => PictureOf(item.currentType, item.color);

    public Picture PictureOf(ItemsTypes type, int color) => type switch
    {
        ItemsTypes.MULTICOLOR => this["pilot"],
        ItemsTypes.SPIRAL => this["coal"],
        ItemsTypes.INGREDIENT => this["parcel", data.Parcels[color]],
        ItemsTypes.MARMALADE => this["moth", data.Colours[color].Name],
        ItemsTypes.PACKAGE => this["lamp", data.Colours[color].Name],
        ItemsTypes.VERTICAL_STRIPED => this["column", data.Colours[color].Name],
        ItemsTypes.HORIZONTAL_STRIPED => this["row", data.Colours[color].Name],
        ItemsTypes.TimeBomb => this["clock", data.Colours[color].Name],
        _ => this["piece", data.Colours[color].Name],
    };

    public Picture? PictureOf(SquareTypes layer, int count = 1, bool isAsleep = false) => layer switch
    {
        SquareTypes.SugarSquare => this["jam", count > 1 ? "2" : "1"],
        SquareTypes.SolidBlock => this["crate", count > 1 ? "2" : "1"],
        SquareTypes.WireBlock => this["tape"],
        SquareTypes.ThrivingBlock => this["gloam", isAsleep ? "asleep" : "awake"],
        SquareTypes.JellyBlock => this["honey"],
        SquareTypes.UndestrBlock => this["pillar"],
        SquareTypes.ChocoSpread => this["drain"],
        SquareTypes.Marshmello => this["bear"],
        _ => null,
    };

    public Picture PictureOf(TargetContainer target) =>
        PictureOf(target.Block)
        ?? PictureOf(target.collectAction == CollectingTypes.ReachBottom ? ItemsTypes.INGREDIENT : default, target.color);
}
