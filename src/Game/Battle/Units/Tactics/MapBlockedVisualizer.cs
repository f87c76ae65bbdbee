using Engine.Graphics;
using Engine.Physics;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Tactics;

/// <summary>Marks where no hero can be sent: a glowing edge around the field, and a tint over what is blocked within.</summary>
public sealed class MapBlockedVisualizer : Component
{
    /// <summary>A field has four; the others are for obstacles that an arena may bring.</summary>
    private const int MostWalls = 64;

    private static readonly Color Tint = BattlePalette.Warning.WithAlpha(0.45f);

    private SceneObject? bigMeshGO;

    /// <summary>Size of the grid around the origin, in cells of one metre. Width and height must be odd.</summary>
    public int width = 75;

    /// <inheritdoc cref="width"/>
    public int height = 175;

    public static MapBlockedVisualizer Instance => BattleService<MapBlockedVisualizer>.Instance!;

    public bool Show
    {
        get => bigMeshGO != null && bigMeshGO.ActiveSelf;
        set
        {
            if (value)
                CreateBigMesh();

            if (bigMeshGO != null)
                bigMeshGO.SetActive(value);
        }
    }

    /// <summary>Scans the field and keeps the tint hidden. That takes a moment, so a battle asks for it behind its cover.</summary>
    public void CreateBigMesh()
    {
        if (bigMeshGO != null)
            return;

        var blocked = Scan();
        var free = Enumerable.Range(0, blocked.Length).Where(cell => !blocked[cell % width, cell / width]).ToList();
        bigMeshGO = new SceneObject("BigMesh", Object, active: false);

        if (free.Count == 0)
            return;

        var (left, right) = (free.Min(cell => cell % width), free.Max(cell => cell % width));
        var (top, bottom) = (free[0] / width, free[^1] / width);

        for (var cell = 0; cell < blocked.Length; cell++)
        {
            var (column, row) = (cell % width, cell / width);
            blocked[column, row] &= column >= left && column <= right && row >= top && row <= bottom;
        }

        Mark((left, top, right - left + 1, bottom - top + 1), GroundShapeKind.Edge);

        foreach (var part in Rectangles(blocked))
            Mark(part, GroundShapeKind.Box);
    }

    /// <summary>Finds the blocked squares of the field, by column and row from the far left corner.</summary>
    public bool[,] Scan()
    {
        if (width % 2 == 0 || height % 2 == 0)
            throw new InvalidOperationException($"ERR the field needs a middle square, and {width} x {height} has none");

        var blocked = new bool[width, height];
        var walls = new Collider[MostWalls];
        var count = PhysicsWorld.Current.OverlapBox(Vector3.Zero, new Vector3(width, 0, height) / 2, 0, walls, Layers.InputWallMask);

        // Wall by wall: its outline takes longer to work out than to hold against a square, and there are thousands of squares.
        foreach (var wall in walls[..count])
        {
            var outline = wall.Shape;

            for (var cell = 0; cell < blocked.Length; cell++)
            {
                var centre = PhysicsWorld.Current.ToPlane(CentreOf(cell % width, cell / width));
                blocked[cell % width, cell / width] |= outline.DistanceTo(centre, out _) <= 0;
            }
        }

        var outside = new Queue<(int Column, int Row)>([(0, 0)]);

        while (outside.TryDequeue(out var next))
        {
            var (column, row) = next;

            if (column < 0 || row < 0 || column >= width || row >= height || blocked[column, row])
                continue;

            blocked[column, row] = true;

            foreach (var (right, down) in (ReadOnlySpan<(int, int)>)[(-1, 0), (1, 0), (0, -1), (0, 1)])
                outside.Enqueue((column + right, row + down));
        }

        return blocked;
    }

    protected override void OnCreated() => BattleService<MapBlockedVisualizer>.Instance = this;

    private void Mark((int Left, int Top, int Across, int Deep) cells, GroundShapeKind kind)
    {
        var (left, top, across, deep) = cells;
        var middle = CentreOf(left + (across - 1) / 2f, top + (deep - 1) / 2f);

        new SceneObject("Blocked", bigMeshGO) { Position = middle, Layer = Layers.TransparentFX }
            .Add(new GroundShape { Kind = kind, Size = new Vector2(across, deep), Fill = 0, Color = Tint });
    }

    private Vector3 CentreOf(float column, float row) => new(column - (width - 1) / 2f, 0, (height - 1) / 2f - row);

    /// <summary>Covers the cells with few rectangles, and clears them on the way.</summary>
    private IEnumerable<(int Left, int Top, int Across, int Deep)> Rectangles(bool[,] cells)
    {
        for (var cell = 0; cell < cells.Length; cell++)
        {
            var (left, top) = (cell % width, cell / width);

            if (!cells[left, top])
                continue;

            var columns = Enumerable.Range(left, width - left).TakeWhile(column => cells[column, top]).ToList();
            var rows = Enumerable.Range(top, height - top).TakeWhile(row => columns.TrueForAll(column => cells[column, row])).ToList();
            rows.ForEach(row => columns.ForEach(column => cells[column, row] = false));

            yield return (left, top, columns.Count, rows.Count);
        }
    }
}
