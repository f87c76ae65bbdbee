namespace Kav.Minigames.Match3;

// What matches and blasts do to pieces and layers.
public sealed partial class FieldBoard
{
    /// <summary>Seconds for which the gap of a burst piece stays open.</summary>
    public const float BurstSeconds = 0.2f;

    public event Action<int>? Scored;

    /// <summary>A piece is on its way off the board.</summary>
    public event Action<Item, Blast>? Taken;

    /// <summary>Counts the passes of all cascades.</summary>
    public int Pass { get; private set; }

    /// <summary>Starts a pass with the matches that stand and the parcels that have arrived, and answers the number of matches.</summary>
    /// <param name="move">The swap that led to it, whose pieces become the special ones.</param>
    public int StartPass(Move? move = null)
    {
        Pass++;

        var combines = CombineManager.GetCombines(this);

        foreach (var combine in combines)
            CheckAndChangeTypes(combine, move);

        if (move is { } made && Item.IsSwitchBonus(made.To.Item!, made.From.Item!))
            Item.BonusesAnimation(made.To.Item!, made.From.Item!);

        foreach (var sequence in _sequences)
        {
            if (sequence[^1] is { Item: ItemIngredient, CanGoOut: true } last)
                Pipeline.After(0, last, Pipeline.Open(last, -1), static (square, blast) => square.Board.DestroyItem(square.Item!, blast));
        }

        return combines.Count;
    }

    /// <summary>Hits a square after some seconds.</summary>
    public void Strike(float seconds, Square square, Blast blast) =>
        Pipeline.After(seconds, square, blast, static (square, blast) => square.Board.Hit(square, blast));

    /// <summary>Bursts all plain pieces, or takes them away unseen and unscored.</summary>
    public void DestroyItems(bool withoutEffects)
    {
        foreach (var item in GetItems(onlySimple: true).ToList())
        {
            if (withoutEffects)
                Recycle(item);
            else
                Strike(0, item.square, Pipeline.Open(item.square, item.color));
        }

        Pipeline.Linger(BurstSeconds);
    }

    /// <summary>A block or tape takes the hit; else the piece goes, and a layer under it.</summary>
    public void Hit(Square square, Blast blast)
    {
        if (square.IsFixture || square.Item?.SparedInPass == Pass)
            return;

        if (!square.CanGoOut || square.Item is null)
            DestroyBlock(square, blast);
        else if (square.Item is { destroying: false, IsExplodable: true } item)
            DestroyItem(item, blast);
    }

    /// <summary>Scores a piece and what lies under it. It stays in its square until it is removed.</summary>
    public void Take(Item item, Blast blast)
    {
        if (Rules.Debug.DestroyLog)
            Log.Info($"start destroy {item} nextType {item.nextType}");

        item.destroying = true;
        Pay(Rules.Level.DoPiecesScore ? Rules.Data.scoreForItem : 0, blast);
        DestroyBlock(item.square, blast);
        Taken?.Invoke(item, blast);
    }

    /// <summary>Bursts a piece that was taken, and leaves the special one in its place that its match has earned.</summary>
    public void Remove(Item item, Blast blast)
    {
        var (square, heir, color) = (item.square, item.nextType, item.color);

        Watcher.Burst(item, blast);
        Pipeline.Linger(BurstSeconds);
        Recycle(item);

        if (heir != ItemsTypes.NONE)
            SetType(square, heir, color).SparedInPass = Pass;
    }

    /// <summary>Makes a special piece appear in a square.</summary>
    public Item SetType(Square square, ItemsTypes newType, int color)
    {
        var item = GenItem(square, newType, color);

        if (Rules.Debug.BonusCombinesShowLog)
            Log.Info($"set next {item}");

        Watcher.Born(item);
        return item;
    }

    public void Pay(int points, Blast blast)
    {
        blast.Sum += points;
        Scored?.Invoke(points);
    }

    private void DestroyItem(Item item, Blast blast)
    {
        Take(item, blast);
        item.Explode(blast);
    }

    private void CheckAndChangeTypes(Combine combine, Move? move)
    {
        var heir = HeirOf(combine, move);
        var blast = Pipeline.Open(heir?.square ?? combine.items[combine.items.Count / 2].square, combine.color);

        heir?.nextType = combine.nextType;
        blast.Gathers = heir is not null;

        foreach (var item in combine.items)
        {
            blast.SpreadsJelly |= item.square.Has(SquareTypes.JellyBlock);
            Pipeline.After(0, item.square, blast, static (square, blast) => square.Board.HitInMatch(square, blast));
        }
    }

    private Item? HeirOf(Combine combine, Move? move)
    {
        if (combine.nextType == ItemsTypes.NONE)
            return null;

        if (move is { } made && (combine.items.Contains(made.To.Item!) || combine.items.Contains(made.From.Item!)))
            return combine.items.Contains(made.To.Item!) ? made.To.Item : made.From.Item;

        // The draw leans to the first piece on purpose. A taped piece stays, and so cannot make room for the special one.
        var drawn = Math.Max(Rules.Dice.Range(0, combine.items.Count - 1) - 1, 0);

        return combine.items[drawn].square.CanGoOut ? combine.items[drawn] : combine.items.Find(static item => item.square.CanGoOut);
    }

    private void HitInMatch(Square square, Blast blast)
    {
        Hit(square, blast);

        foreach (var side in Sides)
        {
            if (square.Beside(side) is { IsBlocked: true } or { Item.DestroyByNeighbour: true })
                Hit(square.Beside(side)!, blast);
        }
    }
}
