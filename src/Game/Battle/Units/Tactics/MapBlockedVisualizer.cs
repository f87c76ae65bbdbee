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
        var free = Enumerable.Range(0, blocked.Length).Where(cell => !blocked[cell]).ToList();
        bigMeshGO = new SceneObject("BigMesh", Object, active: false);

        if (free.Count == 0)
            return;

        var columns = free.ConvertAll(cell => cell % width);
        var (left, right) = (columns.Min(), columns.Max());
        var (top, bottom) = (free[0] / width, free[^1] / width);
        var field = (left, top, right - left + 1, bottom - top + 1);

        Mark(field, GroundShapeKind.Edge);

        foreach (var part in Rectangles(blocked, field))
            Mark(part, GroundShapeKind.Box);
    }

    /// <summary>Finds the blocked squares of the field, row by row from the far left corner.</summary>
    public bool[] Scan()
    {
        if (width % 2 == 0 || height % 2 == 0)
            throw new InvalidOperationException($"ERR the field needs a middle square, and {width} x {height} has none");

        var blocked = new bool[width * height];
        var walls = new Collider[MostWalls];
        var count = PhysicsWorld.Current.OverlapBox(Vector3.Zero, new Vector3(width, 0, height) / 2, 0, walls, Layers.InputWallMask);

        foreach (var outline in walls[..count].Select(wall => wall.Shape))
        {
            var (near, far) = (outline.Centre - outline.Extents, outline.Centre + outline.Extents);
            var (left, right) = ((int)Math.Max(width / 2 + near.X, 0), Math.Min(width / 2 + far.X, width - 1));
            var (top, bottom) = ((int)Math.Max(height / 2 - far.Y, 0), Math.Min(height / 2 - near.Y, height - 1));

            for (var row = top; row <= bottom; row++)
            {
                for (var column = left; column <= right; column++)
                    blocked[row * width + column] |= outline.DistanceTo(PhysicsWorld.Current.ToPlane(CentreOf(column, row)), out _) <= 0;
            }
        }

        var outside = new Queue<int>([0]);

        while (outside.TryDequeue(out var cell))
        {
            if (blocked[cell])
                continue;

            blocked[cell] = true;

            if (cell % width > 0)
                outside.Enqueue(cell - 1);

            if (cell % width < width - 1)
                outside.Enqueue(cell + 1);

            if (cell >= width)
                outside.Enqueue(cell - width);

            if (cell < blocked.Length - width)
                outside.Enqueue(cell + width);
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

    /// <summary>Covers the blocked cells of an area with few rectangles, and clears them on the way.</summary>
    private IEnumerable<(int Left, int Top, int Across, int Deep)> Rectangles(bool[] blocked, (int Left, int Top, int Across, int Deep) area)
    {
        for (var top = area.Top; top < area.Top + area.Deep; top++)
        {
            for (var left = area.Left; left < area.Left + area.Across; left++)
            {
                if (!blocked[top * width + left])
                    continue;

                var (across, deep) = (1, 1);

                while (left + across < area.Left + area.Across && blocked[top * width + left + across])
                    across++;

                while (top + deep < area.Top + area.Deep && !blocked.AsSpan((top + deep) * width + left, across).Contains(false))
                    deep++;

                for (var row = top; row < top + deep; row++)
                    blocked.AsSpan(row * width + left, across).Clear();

                yield return (left, top, across, deep);
            }
        }
    }
}
