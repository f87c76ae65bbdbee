namespace Kav.Minigames.Match3;

// Where pieces come from, how they fall, and how a board is dealt.
public sealed partial class FieldBoard
{
    /// <summary>Squares a second.</summary>
    public const float FallSpeed = 10 / LevelManager.squareWidth;

    /// <summary>Some layouts allow no deal with a move, so the tries must end.</summary>
    private const int MostDeals = 200;

    private readonly Stack<Item>[] _pools = [.. Enum.GetValues<ItemsTypes>().Select(_ => new Stack<Item>())];
    private int _itemsMade;

    /// <summary>Fills the board so that no match stands and a move is there.</summary>
    public void CreateField(IBoardWatcher watcher)
    {
        Watcher = watcher;

        foreach (var square in squaresArray.Where(square => !square.IsFixture && !square.IsBlocked))
            GenItem(square, square.Start.block == SquareTypes.SpiralBlock ? ItemsTypes.SPIRAL : square.Start.item, square.Start.color);

        DeleteMatches(static square => square is { Item.Combinable: true, Start.color: null });
    }

    /// <summary>Gives the loose plain pieces new colours, and answers whether that has brought a move.</summary>
    public bool RegenItems() => DeleteMatches(static square => square is { Item: ItemSimple, CanGoOut: true });

    /// <summary>Puts a new piece into a square, in place of any that is there.</summary>
    public Item GenItem(Square square, ItemsTypes itemType, int? color = null)
    {
        if (square.Item is { } old)
            Recycle(old);

        var item = _pools[(int)itemType].TryPop(out var kept) ? kept : Item.Make(itemType, _itemsMade++);

        square.Item = item;
        item.Reset(color ?? (item.Combinable ? ColorGenerator.GenColor(square) : 0));
        Watcher.Made(item);
        return item;
    }

    /// <summary>Sends every loose piece to the furthest free square on its way, and new ones after them.</summary>
    public void StartFalling()
    {
        foreach (var sequence in _sequences)
        {
            var free = -1;

            for (var index = sequence.Count - 1; index >= 0; index--)
            {
                if (!sequence[index].CanGoOut)
                    free = -1;
                else if (sequence[index].Item is not { } item)
                    free = Math.Max(free, index);
                else if (free >= 0)
                    Send(item, sequence[free], squares: free-- - index);
            }

            for (var index = free; index >= 0; index--)
                Send(GenItem(sequence[0], SpawnedAt(sequence[0])), sequence[index], squares: free + 1);
        }
    }

    /// <summary>Moves the falling pieces on, and answers whether any is still on its way.</summary>
    public bool Fall(float seconds)
    {
        var isFalling = false;

        foreach (var square in squaresArray)
        {
            if (square.Item is not { falling: true } item)
                continue;

            item.WayLeft = Math.Max(item.WayLeft - FallSpeed * seconds, 0);
            isFalling |= item.falling;

            if (!item.falling)
                Watcher.Landed(item);
        }

        return isFalling;
    }

    private void Send(Item item, Square to, int squares)
    {
        if (Rules.Debug.FallingLog)
            Log.Info($"{item} falls to {to.Place}");

        item.square.Item = null;
        to.Item = item;
        item.WayLeft = squares;
    }

    private ItemsTypes SpawnedAt(Square entry)
    {
        foreach (var spawner in fieldData.spawners)
        {
            if (spawner.Columns.Contains(entry.col) && Rules.Dice.Range(0, 100) < spawner.SpawnPersentage)
                return spawner.Item;
        }

        return ItemsTypes.NONE;
    }

    private void Recycle(Item item)
    {
        item.square.Item = null;
        _pools[(int)item.currentType].Push(item);
    }

    private bool DeleteMatches(Func<Square, bool> mayChange)
    {
        for (var deal = 0; deal < MostDeals; deal++)
        {
            foreach (var square in squaresArray)
            {
                if (mayChange(square))
                    square.Item!.color = ColorGenerator.GenColor(square, avoidsSquares: true);
            }

            if (CombineManager.GetCombines(this).Count == 0 && AI.FindMove(this) is not null)
                return true;
        }

        return false;
    }
}

/// <summary>Draws the colours of new pieces.</summary>
public static class ColorGenerator
{
    /// <summary>Any colour of the level that makes no line of three in that square, as long as there is one.</summary>
    public static int GenColor(Square square, bool avoidsSquares = false)
    {
        var rules = square.Board.Rules;
        Span<int> allowed = stackalloc int[rules.Level.colorLimit];
        var count = 0;

        for (var color = 0; color < allowed.Length; color++)
        {
            if (square.GetMatchColorAround(color) < 2 && !(avoidsSquares && square.CompletesSquare(color)))
                allowed[count++] = color;
        }

        return count > 0 ? allowed[rules.Dice.Range(0, count)] : rules.Dice.Range(0, allowed.Length);
    }
}
