namespace Kav.Minigames.Match3;

/// <summary>Builds what never changes of a board of any shape: its cells, and the rails and corners around them.</summary>
internal static class BoardFrame
{
    /// <summary>Distance of the rail from a cell's middle, in squares.</summary>
    private const float RailDistance = 65 / BoardLook.Cell;

    /// <summary>Distance of a corner from its point of the grid, in squares.</summary>
    private const float CornerDistance = 11 / BoardLook.Cell;

    private static readonly Vector2[] Diagonals = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    public static void Build(BoardLook look, FieldBoard board)
    {
        foreach (var square in board.squaresArray.Where(IsCell))
            AddCell(look, square);

        for (var row = 0; row <= board.maxRows; row++)
        {
            for (var col = 0; col <= board.maxCols; col++)
            {
                var point = new Vector2(col - 0.5f, row - 0.5f);
                var cells = Array.FindAll(
                    Diagonals, way => IsCell(board.GetSquare(col - (way.X < 0 ? 1 : 0), row - (way.Y < 0 ? 1 : 0))));

                if (cells.Length is 1 or 3)
                    look.AddSprite("frame/corner", Depth.Corners, point - cells.Aggregate(Vector2.Add) * CornerDistance);
            }
        }
    }

    private static bool IsCell(Square? square) => square is { type: not SquareTypes.NONE };

    /// <summary>The heading of a way, in degrees clockwise from upwards.</summary>
    private static float HeadingOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));

    private static void AddCell(BoardLook look, Square square)
    {
        var openSides = FieldBoard.Sides.Where(side => !IsCell(square.Beside(side))).ToList();

        if (square.direction == Vector2.UnitY)
            look.AddSprite((square.col + square.row) % 2 == 0 ? "cell/even" : "cell/odd", Depth.Cells, square.Place);
        else
            look.AddSprite("cell/rising", Depth.Cells, square.Place).Turn = HeadingOf(square.direction);

        if (openSides.Count > 0)
            look.AddSprite("frame/shadow", Depth.Shadow, square.Place);

        foreach (var side in openSides)
            look.AddSprite("frame/rail", Depth.Rails, square.Place + side * RailDistance).Turn = HeadingOf(side);

        foreach (var side in square.directionRestriction.Select(other => other.Place - square.Place).Where(side => side.X + side.Y > 0))
            look.AddSprite("frame/divider", Depth.Tape, square.Place + side / 2).Turn = HeadingOf(side);

        if (square.teleportDestination is not null)
            look.AddSprite("hatch/in", Depth.Tape, square.Place + square.direction / 2).Turn = HeadingOf(-square.direction);

        if (square.teleportOrigin is not null)
            look.AddSprite("hatch/out", Depth.Tape, square.Place - square.direction / 2).Turn = HeadingOf(square.direction);
    }
}
