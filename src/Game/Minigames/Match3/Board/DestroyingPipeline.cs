namespace Kav.Minigames.Match3;

/// <summary>One match or explosion, whose hits are scored as one sum.</summary>
public sealed class Blast
{
    public Square Origin { get; internal set; } = null!;

    /// <summary>The colour of what caused it, or -1.</summary>
    public int Color { get; internal set; }

    /// <summary>The special piece that it turns plain ones into.</summary>
    public ItemsTypes Carried { get; internal set; }

    /// <summary>Whether its pieces join into a special one at its origin.</summary>
    public bool Gathers { get; internal set; }

    internal bool SpreadsJelly { get; set; }

    internal int Sum { get; set; }

    internal int BlowsLeft { get; set; }
}

/// <summary>The hits of one pass, each at its time, so that a piece bursts when the fire reaches it.</summary>
public sealed class DestroyingPipeline(FieldBoard board)
{
    private readonly List<(float Due, Square Square, Blast Blast, Action<Square, Blast> Land)> pipeline = new(128);
    private readonly List<Blast> _open = [];
    private readonly Stack<Blast> _spare = [];
    private float _now;
    private float _quietFrom;

    public bool IsBusy => pipeline.Count > 0 || _now < _quietFrom;

    public Blast Open(Square origin, int color, ItemsTypes carried = ItemsTypes.NONE)
    {
        var blast = _spare.TryPop(out var kept) ? kept : new Blast();

        (blast.Origin, blast.Color, blast.Carried, blast.Gathers, blast.Sum) = (origin, color, carried, false, 0);
        blast.SpreadsJelly = origin.Has(SquareTypes.JellyBlock);
        _open.Add(blast);
        return blast;
    }

    /// <param name="land">Static, so that nothing is allocated.</param>
    public void After(float seconds, Square square, Blast blast, Action<Square, Blast> land)
    {
        var index = pipeline.Count;

        while (index > 0 && pipeline[index - 1].Due > _now + seconds)
            index--;

        blast.BlowsLeft++;
        pipeline.Insert(index, (_now + seconds, square, blast, land));
    }

    /// <summary>Keeps the pass from ending for some seconds.</summary>
    public void Linger(float seconds) => _quietFrom = Math.Max(_quietFrom, _now + seconds);

    public bool IsAimedAt(Square square)
    {
        foreach (var blow in pipeline)
        {
            if (blow.Square == square)
                return true;
        }

        return false;
    }

    /// <summary>What a hit sets off is timed from when it was due, so the frame rate changes no outcome.</summary>
    public void Advance(float seconds)
    {
        var until = _now + seconds;

        while (pipeline is [var blow, ..] && blow.Due <= until)
        {
            pipeline.RemoveAt(0);
            _now = blow.Due;
            blow.Land(blow.Square, blow.Blast);
            blow.Blast.BlowsLeft--;
        }

        _now = until;
        CloseSpentBlasts();

        if (!IsBusy)
            (_now, _quietFrom) = (0, 0);
    }

    private void CloseSpentBlasts()
    {
        for (var index = _open.Count - 1; index >= 0; index--)
        {
            if (_open[index] is not { BlowsLeft: 0 } spent)
                continue;

            if (spent.Sum > 0)
                board.Watcher.ShowPopupScore(spent.Sum, spent.Origin, spent.Color);

            _open.RemoveAt(index);
            _spare.Push(spent);
        }
    }
}
