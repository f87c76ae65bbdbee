/*
 * Offers the match-3 to the developer tools and plays it by dragging pieces with the pointer. A
 * move takes three calls of Play: Press surveys the resting board, picks a move and presses the
 * button; Drag then moves to the other square and lets go; and the next Drag checks that the game
 * has reacted. The fields _dragged and _hasLetGo hold that progress. Survey also looks for squares
 * that ought not to be as they are once the board rests.
 */
using Kav.Features.Scanner;
using Kav.Minigames;
using Kav.Minigames.Match3;

namespace Kav.DevTools.Minigames;

internal sealed class Match3Entry() : MiniGameEntry("match3", index: 0)
{
    public override IEnumerable<(int Mode, int Zone)> Stages =>
        from mode in Enumerable.Range(0, MiniGameRound.Modes)
        from zone in Enumerable.Range(0, MiniGameZones.Count)
        where ScriptableLevelManager.Has(ScriptableLevelManager.NumberOf(mode, zone))
        select (mode, zone);

    protected override SimplePlayer MakePlayer(PlayerSkill skill) => skill switch
    {
        PlayerSkill.Clumsy => new Match3Player(thinking: 3, notices: 0),
        PlayerSkill.Decent => new Match3Player(thinking: 2, notices: 0.33f),
        _ => new Match3Player(thinking: 1.4f, notices: 0.85f),
    };
}

/// <summary>Plays the match-3 with the mouse. It takes the best of the moves that it notices, and plans nothing ahead.</summary>
/// <param name="thinking">Seconds between the board's coming to rest and its move.</param>
/// <param name="notices">The share of the moves that it sees. It always sees one.</param>
public sealed class Match3Player(float thinking, float notices) : SimplePlayer
{
    /// <summary>The search for a move and a reshuffle are over sooner.</summary>
    private const float LongestWait = 5;

    private readonly List<Move> _moves = new(64);
    private Move? _dragged;
    private bool _hasLetGo;

    private static LevelManager Game => LevelManager.THIS;

    protected override void Play()
    {
        if (_dragged is { } move)
            Drag(move);
        else if (Game.TakesInput && Game.IdleSeconds >= thinking)
            Press();
    }

    private static int Worth(Move move)
    {
        // Asked before the exchange, while both items are still on their own squares. Both squares
        // must hold an item.
        var worth = Item.IsSwitchBonus(move.From.Item!, move.To.Item!) ? 250 : 0;

        // The move is really made on the board so that the game's own search can judge it. The
        // second Exchange must follow on every path, or the survey's other moves would be weighed
        // on a changed board.
        move.Exchange();

        foreach (var combine in Game.field.CombineManager.GetCombines(Game.field))
        {
            var isOnHoney = combine.items.Exists(static item => item.square.type == SquareTypes.JellyBlock);

            // Four plain pieces that leave a bonus other than MULTICOLOR are worth 70 + 4 * 10 =
            // 110, three that leave none just 30.
            worth += combine.nextType switch { ItemsTypes.NONE => 0, ItemsTypes.MULTICOLOR => 150, _ => 70 };

            foreach (var item in combine.items)
                worth += Worth(item) + (isOnHoney && item.square.type == SquareTypes.EmptySquare ? 50 : 0);
        }

        move.Exchange();
        return worth;
    }

    private static int Worth(Item item)
    {
        // A bomb gains urgency as its timer runs down: 9 adds 100, 3 adds 300. The lower bound of
        // 1 prevents a division by zero.
        var worth = 10 + (item.IsBonus ? 90 : 0) + (item is itemTimeBomb clock ? 900 / Math.Max(clock.timer, 1) : 0)
            + (item.square.type is SquareTypes.SugarSquare or SquareTypes.WireBlock ? 50 : 0);

        foreach (var side in FieldBoard.Sides)
            worth += item.square.Beside(side) switch { { IsBlocked: true } => 50, { Item: ItemSpiral or ItemIngredient } => 10, _ => 0 };

        return worth;
    }

    private void Press()
    {
        Survey();

        if (_moves.Count == 0)
        {
            // Until the wait is over, an empty list may only mean that a reshuffle is due, so the
            // survey is repeated in the next frame.
            if (Game.IdleSeconds > LongestWait && !Game.field.fieldData.noRegenLevel)
                Complain("The board is left without a move.");

            return;
        }

        // The random pick is the one move it always sees. With notices at 0 nothing is compared
        // with it, and the play is purely random.
        var best = Luck.Pick(_moves);

        foreach (var move in _moves)
        {
            if (Luck.Chance(notices) && Worth(move) > Worth(best))
                best = move;
        }

        Hands.MovePointer(Game.Looks.Board.CanvasOf(best.From));
        Hands.SetButton(PointerButton.Primary, down: true);
        (_dragged, _hasLetGo) = (best, false);
    }

    private void Drag(Move move)
    {
        if (_hasLetGo)
        {
            // The release was fed in the last call, so a game that accepted the move should no
            // longer take input.
            if (Game.TakesInput)
                Complain($"A drag from {move.From.Place} to {move.To.Place} was not answered in its frame.");

            _dragged = null;
            return;
        }

        Hands.MovePointer(Game.Looks.Board.CanvasOf(move.To));
        Hands.SetButton(PointerButton.Primary, down: false);
        _hasLetGo = true;
    }

    private void Survey()
    {
        _moves.Clear();

        foreach (var square in Game.field.squaresArray)
        {
            if (CombineManager.IsMatched(square) || square.Item is { falling: true } or { destroying: true })
                Complain($"The board is at rest, but the piece at {square.Place} is not.");

            // An empty square counts as a fault if it is the first of its sequence or if the
            // square before it has a piece free to move on.
            if (square is { CanGoOut: true, Item: null } && (square.orderInSequence == 0
                || square.sequence[square.orderInSequence - 1] is { CanGoOut: true, Item: not null }))
                Complain($"Nothing has fallen into {square.Place}.");

            // Two sides are enough to meet each pair of neighbours once, as long as they are not
            // opposite each other; all sides would list each move twice.
            foreach (var side in FieldBoard.Sides.AsSpan(0, 2))
            {
                if (square.Beside(side) is { } other && new Move(square, other) is { Stands: true } move)
                    _moves.Add(move);
            }
        }
    }
}
