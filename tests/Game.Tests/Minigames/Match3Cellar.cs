using Engine.Hosting;
using Engine.Tests;
using Kav.DevTools.Minigames;
using Kav.Minigames.Match3;

namespace Game.Tests.Minigames;

/// <summary>Plays the match-3 with the pointer on boards that a test writes down.</summary>
public abstract class Match3Cellar : EngineTest
{
    protected Pilot Pilot => field ??= new Pilot(Game);

    protected static LevelManager Round => LevelManager.THIS;

    protected static FieldBoard Board => Round.field;

    protected static Match3Data Data => Match3Data.Load();

    /// <summary>The pieces that have left the board, in order.</summary>
    protected List<(Vector2 Place, ItemsTypes Type, int Color)> Taken { get; } = [];

    protected static Square At(int col, int row) => Board.GetSquare(col, row)!;

    protected static Vector2 PointOf(int col, int row) => Round.Looks.Board.CanvasOf(At(col, row));

    /// <summary>A digit is a plain piece of that colour; all other signs are the legend's.</summary>
    protected static FieldData Field(string board) => new() { levelSquares = board, bombTimer = 2 };

    protected void Start(string board, Func<LevelData, LevelData>? change = null) => Start([Field(board)], change);

    /// <summary>
    /// Pieces without a digit take the colours 2 to 5 in a pattern that holds no move, but special ones colour 1, and new ones any.
    /// </summary>
    protected void Start(FieldData[] fields, Func<LevelData, LevelData>? change = null)
    {
        var level = ScriptableLevelManager.LoadLevel(11) with { limit = 9, colorLimit = 6, star1 = 5000, star2 = 6000, star3 = 7000 };

        level = level with { fields = [.. fields.Select(WithoutDigits)] };
        MiniGameEntry.Named("match3").StartAlone(mode: 0, zone: 0);
        Round.GivenLevel = change?.Invoke(level) ?? level;
        Round.RestartLevel();

        foreach (var (board, rows) in Round.fieldBoards.Zip(fields.Select(one => one.Rows())))
        {
            board.Taken += (item, _) => Taken.Add((item.square.Place, item.currentType, item.color));

            foreach (var square in board.squaresArray.Where(square => square.Item is { Combinable: true }))
            {
                var sign = rows[square.row][square.col];

                board.GenItem(square, square.Item!.currentType,
                    char.IsDigit(sign) ? sign - '0' : square.Item.IsBonus ? 1 : 2 + (square.col + 2 * square.row) % 4);
            }
        }

        Pilot.RunUntil(() => Round.TakesInput);

        static FieldData WithoutDigits(FieldData one) =>
            one with { levelSquares = string.Concat(one.levelSquares.Select(sign => char.IsDigit(sign) ? '.' : sign)) };
    }

    protected void Drag(int col, int row, int columns, int rows)
    {
        Pilot.Press(PointOf(col, row));
        Pilot.MoveTo(PointOf(col + columns, row + rows));
        Pilot.Release();
    }

    /// <summary>Swaps, and plays until the first pass has done its work, before any new piece can match.</summary>
    protected void Swap(int col, int row, int columns, int rows)
    {
        Drag(col, row, columns, rows);
        Pilot.RunUntil(() => Board.Pipeline.IsBusy || !Round.DragBlocked);
        Pilot.RunUntil(() => !Board.Pipeline.IsBusy);
    }

    protected void Settle() => Pilot.RunUntil(() => !Round.DragBlocked);
}
