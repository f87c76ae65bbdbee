using Engine.Physics;

namespace Kav.Battle.Scene;

/// <summary>The invisible walls around the field, and where a point may go between them. It stands at the origin.</summary>
public sealed class BattleAreaRestriction : Component
{
    /// <summary>How far the field reaches beyond both ends of its depth.</summary>
    private const float BUFFER_SIZE = 5;
    private const float STICK_WIDTH = 10;
    private const float InputInset = 1;
    private const float Clearance = 0.01f;
    private const float LongestRay = 100;

    public static BattleAreaRestriction Instance => BattleService<BattleAreaRestriction>.Instance!;

    public int wallLayer => Layers.InputWall;

    public float width { get; private set; }

    /// <summary>The depth, along z.</summary>
    public float height { get; private set; }

    public float halfWidth => width / 2;

    public float halfHeight => height / 2;

    public float topZ => height + BUFFER_SIZE;

    public float bottomZ => -BUFFER_SIZE;

    /// <summary>Width and depth of a stage's kind of field; null for a kind that does not exist.</summary>
    public static Vector2? SizeOf(int stageType) => stageType switch
    {
        1 => new Vector2(20, 50),
        2 => new Vector2(30, 50),
        3 => new Vector2(50, 70),
        _ => null,
    };

    public void InitWithStageType(int stageType)
    {
        if (SizeOf(stageType) is { } size)
            InitWithSize(size.X, size.Y);
    }

    public void InitWithSize(float width, float height)
    {
        (this.width, this.height) = (width, height);
        Object.DestroyChildren();

        var middle = new Vector3(0, 0, halfHeight);
        var side = new Vector3(STICK_WIDTH, 2, topZ - bottomZ);
        var end = new Vector3(width + 2 * STICK_WIDTH, 2, STICK_WIDTH);
        var (across, along) = (halfWidth + STICK_WIDTH / 2, halfHeight + BUFFER_SIZE + STICK_WIDTH / 2);

        AddWall("left", side, -Vector3.UnitX, across);
        AddWall("right", side, Vector3.UnitX, across);
        AddWall("up", end, Vector3.UnitZ, along);
        AddWall("down", end, -Vector3.UnitZ, along);

        void AddWall(string name, Vector3 size, Vector3 outwards, float distance)
        {
            AddBox(name, Layers.Wall, size, middle + outwards * distance);
            AddBox($"{name}:Input", wallLayer, size, middle + outwards * (distance - InputInset));
        }
    }

    public bool IsInsideArea(Vector3 targetPos) => WallOnWay(Object.Position, targetPos, 0) is null;

    public Vector3 WallRayCast(Vector3 center, Vector3 dir) =>
        WallOnWay(center, center + dir.Normalized() * LongestRay, 0) ?? throw new InvalidOperationException("Must hit something");

    /// <summary>
    /// The target, or the point <paramref name="defaultLen"/> before the wall that lies on the way or that close behind it.
    /// </summary>
    public Vector3 GetAdjustedPosFromStart(Vector3 startPos, Vector3 targetPos, float defaultLen)
    {
        // Whoever stands within a metre of the walls that stop a wish, on either side, must get away from them or along them.
        var start = width > 0 ? GetAdjustedInsideRect(startPos, 2 * InputInset) : startPos;
        var target = start == startPos ? targetPos : GetAdjustedInsideRect(targetPos, InputInset + Clearance);

        return WallOnWay(start, target, defaultLen) - (target - start).Normalized() * defaultLen ?? target;
    }

    public Vector3 GetAdjustedPosFromCenter(Vector3 targetPos) => GetAdjustedPosFromStart(Object.Position, targetPos, 0);

    /// <summary>A step along the ground. On an axis on which it heads for a wall within a metre, it goes exactly to that wall.</summary>
    public Vector3 GetAdjustedPosDelta(Vector3 startPos, Vector3 delta)
    {
        return new Vector3(
            Adjusted(delta.X, (delta.X > 0 ? halfWidth : -halfWidth) - startPos.X), 0,
            Adjusted(delta.Z, (delta.Z > 0 ? topZ : bottomZ) - startPos.Z));

        static float Adjusted(float step, float toWall) => step != 0 && toWall * MathF.Sign(step) is >= 0 and <= 1 ? toWall : step;
    }

    public Vector3 GetAdjustedInsideRect(Vector3 targetPos, float inset = 0) => new(
        Math.Clamp(targetPos.X, inset - halfWidth, halfWidth - inset), targetPos.Y, Math.Clamp(targetPos.Z, bottomZ + inset, topZ - inset));

    protected override void OnCreated() => BattleService<BattleAreaRestriction>.Instance = this;

    private static Vector3? WallOnWay(Vector3 from, Vector3 to, float further) =>
        PhysicsWorld.Current.Raycast(from, to - from, (to - from).Flat().Length() + further, out var hit, Layers.InputWallMask)
            ? hit.Point with { Y = from.Y }
            : null;

    private void AddBox(string name, int layer, Vector3 size, Vector3 place) =>
        new SceneObject(name, Object) { Layer = layer, LocalPosition = place }.Add(new BoxCollider { Size = size });
}
