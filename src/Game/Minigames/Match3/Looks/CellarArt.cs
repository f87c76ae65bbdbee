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

    /// <summary>The picture <c>FAMILY/NAME</c>, or without a name <c>FAMILY</c>.</summary>
    public Picture this[string family, string name = ""] =>
        _pictures.TryGetValue((family, name), out var known)
            ? known
            : _pictures[(family, name)] = Theme.Current.Picture($"{family}/{name}".TrimEnd('/'))!;

    /// <summary>Gold for what has no colour.</summary>
    public Color TintOf(int color) => color >= 0 ? data.Colours[color].Tint : Color.FromRgb(0xFFC44D);

    public Picture Number(int number) =>
        _numbers.TryGetValue(number, out var known) ? known : _numbers[number] = this["match3/number", $"{number}"];

    public Picture CrumbOf(Item item) =>
        this["match3/fx/crumb", item is ItemSpiral ? "coal" : item.Combinable ? data.Colours[item.color].Name : "cheese"];

    public Picture PictureOf(Item item) => PictureOf(item.currentType, item.color);

    public Picture PictureOf(ItemsTypes type, int color) => type switch
    {
        ItemsTypes.MULTICOLOR => this["match3/pilot"],
        ItemsTypes.SPIRAL => this["match3/coal"],
        ItemsTypes.INGREDIENT => this["match3/parcel", data.Parcels[color]],
        ItemsTypes.MARMALADE => this["match3/moth", data.Colours[color].Name],
        ItemsTypes.PACKAGE => this["match3/lamp", data.Colours[color].Name],
        ItemsTypes.VERTICAL_STRIPED => this["match3/column", data.Colours[color].Name],
        ItemsTypes.HORIZONTAL_STRIPED => this["match3/row", data.Colours[color].Name],
        ItemsTypes.TimeBomb => this["match3/clock", data.Colours[color].Name],
        _ => this["match3/piece", data.Colours[color].Name],
    };

    public Picture? PictureOf(SquareTypes layer, int count = 1, bool isAsleep = false) => layer switch
    {
        SquareTypes.SugarSquare => this["match3/jam", count > 1 ? "2" : "1"],
        SquareTypes.SolidBlock => this["match3/crate", count > 1 ? "2" : "1"],
        SquareTypes.WireBlock => this["match3/tape"],
        SquareTypes.ThrivingBlock => this["match3/gloam", isAsleep ? "asleep" : "awake"],
        SquareTypes.JellyBlock => this["match3/honey"],
        SquareTypes.UndestrBlock => this["match3/pillar"],
        SquareTypes.ChocoSpread => this["match3/drain"],
        SquareTypes.Marshmello => this["match3/bear"],
        _ => null,
    };

    public Picture PictureOf(TargetContainer target) =>
        PictureOf(target.Block)
        ?? PictureOf(target.collectAction == CollectingTypes.ReachBottom ? ItemsTypes.INGREDIENT : default, target.color);
}
