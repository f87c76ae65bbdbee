namespace Kav.Minigames.Match3;

/// <summary>A piece on the board. Its board pools it, and replaces it when it changes its kind.</summary>
public abstract class Item
{
    /// <summary>Seconds for which two special pieces circle each other before they go off.</summary>
    public const float PairSeconds = 0.25f;

    private Item switchItem = null!;

    /// <summary>Counts the board's pieces from 0.</summary>
    public int instanceID { get; private set; }

    public ItemsTypes currentType { get; private set; }

    /// <summary>The special piece that it leaves behind.</summary>
    public ItemsTypes nextType { get; internal set; }

    public Square square { get; internal set; } = null!;

    public int color { get; internal set; }

    /// <summary>Whether it has been scored, and only waits to burst.</summary>
    public bool destroying { get; internal set; }

    /// <summary>How many squares it has still to fall.</summary>
    public float WayLeft { get; internal set; }

    public bool falling => WayLeft > 0;

    /// <summary>Whether it matches by its colour.</summary>
    public virtual bool Combinable => true;

    public virtual bool IsExplodable => true;

    /// <summary>Whether a match beside it breaks it.</summary>
    public virtual bool DestroyByNeighbour => false;

    /// <summary>Whether it is one of the special pieces that matches earn.</summary>
    public bool IsBonus => currentType is >= ItemsTypes.MULTICOLOR and <= ItemsTypes.HORIZONTAL_STRIPED;

    /// <summary>Counts its uses: the same object may come back as another piece.</summary>
    internal int Life { get; private set; }

    /// <summary>The pass in which it was born or freed, and in which nothing else touches it.</summary>
    internal int SparedInPass { get; set; }

    protected FieldBoard Board => square.Board;

    /// <summary>Whether swapping the two sets them off, with or without a match.</summary>
    public static bool IsSwitchBonus(Item one, Item other) =>
        (one.IsBonus && other.IsBonus) || (one is ItemMulticolor && other.Combinable) || (other is ItemMulticolor && one.Combinable);

    /// <summary>A pilot light is never swapped with coal or a parcel.</summary>
    public static bool NeverSwap(Item one, Item other) => (one is ItemMulticolor || other is ItemMulticolor) && !IsSwitchBonus(one, other);

    public override string ToString() => $"{currentType} {instanceID} at {square.Place}";

    internal static Item Make(ItemsTypes type, int id)
    {
        Item item = type switch
        {
            ItemsTypes.MULTICOLOR => new ItemMulticolor(),
            ItemsTypes.MARMALADE => new ItemMarmalade(),
            ItemsTypes.PACKAGE => new ItemPackage(),
            ItemsTypes.VERTICAL_STRIPED or ItemsTypes.HORIZONTAL_STRIPED => new ItemStriped(),
            ItemsTypes.INGREDIENT => new ItemIngredient(),
            ItemsTypes.SPIRAL => new ItemSpiral(),
            ItemsTypes.TimeBomb => new itemTimeBomb(),
            _ => new ItemSimple(),
        };

        (item.currentType, item.instanceID) = (type, id);
        return item;
    }

    /// <summary>Sets off two swapped pieces. The stronger kind decides what happens, and of two alike the held one.</summary>
    internal static void BonusesAnimation(Item held, Item other)
    {
        var (leader, partner) = Strength(other) > Strength(held) ? (other, held) : (held, other);
        var board = leader.Board;
        var carried = partner.IsBonus ? partner.currentType : ItemsTypes.NONE;
        var blast = board.Pipeline.Open(leader.square, partner is ItemMulticolor ? -1 : partner.color, carried);

        blast.SpreadsJelly |= partner.square.Has(SquareTypes.JellyBlock);
        leader.switchItem = partner;
        board.Take(leader, blast);
        board.Take(partner, blast);

        if (partner.IsBonus)
            board.Watcher.Paired(leader, partner);

        board.Pipeline.After(partner.IsBonus ? PairSeconds : 0, leader.square, blast,
            static (square, blast) => square.Item!.Check(square.Item.switchItem, blast));

        static int Strength(Item item) => item switch { ItemMulticolor => 3, ItemMarmalade => 2, ItemStriped => 1, _ => 0 };
    }

    internal virtual void Reset(int newColor) =>
        (color, nextType, destroying, WayLeft, SparedInPass, Life) = (newColor, default, false, 0, -1, Life + 1);

    /// <summary>Does what its kind does once it has been taken, and leaves the board, at once or later.</summary>
    internal virtual void Explode(Blast cause) => Board.Remove(this, cause);

    /// <summary>Does what its kind does together with the piece that it was swapped with. Both have been taken.</summary>
    protected virtual void Check(Item partner, Blast blast)
    {
        partner.Explode(blast);
        Explode(blast);
    }

    /// <summary>A blast of its own, which carries on any honey that its cause brought.</summary>
    protected Blast OpenBlast(Blast cause, int blastColor)
    {
        var blast = Board.Pipeline.Open(square, blastColor);

        blast.SpreadsJelly |= cause.SpreadsJelly;
        return blast;
    }
}

/// <summary>A plain piece.</summary>
public sealed class ItemSimple : Item;

/// <summary>Coal, which matches nothing and breaks beside a match.</summary>
public sealed class ItemSpiral : Item
{
    public override bool Combinable => false;

    public override bool DestroyByNeighbour => true;
}

/// <summary>A parcel, which nothing harms and which leaves at the end of its way. Its colour is its kind.</summary>
public sealed class ItemIngredient : Item
{
    public override bool Combinable => false;

    public override bool IsExplodable => false;
}

/// <summary>A piece in a clock that counts the turns down.</summary>
public sealed class itemTimeBomb : Item
{
    public int timer { get; private set; }

    internal void Tick() => timer = Math.Max(timer - 1, 0);

    internal override void Reset(int newColor)
    {
        base.Reset(newColor);
        timer = Board.fieldData.bombTimer;
    }
}
