using Engine.Physics;

namespace Kav.Minigames.Shooter;

/// <summary>Keeps the ends of the arena's four walls a little outside the corners of its box, whatever size that takes.</summary>
public sealed class CTTBoundsResizer(BoxCollider boxCollider) : Component
{
    private const float padding = 0.5f;
    private const float overlap = 0.01f;

    public Wall top { get; private set; } = null!;

    public Wall bottom { get; private set; } = null!;

    public Wall right { get; private set; } = null!;

    public Wall left { get; private set; } = null!;

    protected override void OnCreated()
    {
        (top, bottom, right, left) = (AddWall("Top"), AddWall("Bottom"), AddWall("Right"), AddWall("Left"));
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var reach = boxCollider.Size / 2 + new Vector3(padding - overlap);

        top.Start.LocalPosition = left.Start.LocalPosition = Corner(-1, 1);
        top.End.LocalPosition = right.Start.LocalPosition = Corner(1, 1);
        bottom.Start.LocalPosition = left.End.LocalPosition = Corner(-1, -1);
        bottom.End.LocalPosition = right.End.LocalPosition = Corner(1, -1);

        Vector3 Corner(int x, int z) => boxCollider.Centre + reach * new Vector3(x, 0, z);
    }

    private Wall AddWall(string name)
    {
        var wall = new SceneObject(name, Object);

        return new Wall(new SceneObject("Start", wall), new SceneObject("End", wall));
    }
}

/// <summary>The two ends of one side of the arena.</summary>
public sealed record Wall(SceneObject Start, SceneObject End);
