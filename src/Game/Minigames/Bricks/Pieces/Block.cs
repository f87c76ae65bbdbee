using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>One brick. Its box fills its whole cell, so that the ball finds no seams.</summary>
public sealed class Block(GameField game, Vector2 size) : Component
{
    private const int kBreakingPoint = 1;

    private BoxCollider _collider = null!;

    public BlockData BlockData { get; private set; } = null!;

    public BlockLook Look { get; private set; } = null!;

    public int Row { get; set; }

    public int Col { get; set; }

    /// <summary>The hits that it can still take.</summary>
    public int Hardness { get; private set; }

    public int Index => BlockData.Index;

    public int Points => BlockData.Points;

    public bool IsBroken => Hardness < kBreakingPoint;

    public void Setup(BlockData data)
    {
        (BlockData, Hardness, _collider.Enabled) = (data, data.Hardness, true);
        Look.Setup(data);
    }

    /// <summary>Breaks without points or item, as a brick does that has rained over the line.</summary>
    public void DestroySelf()
    {
        (Hardness, _collider.Enabled) = (0, false);
        Look.PlayDestroy(isLost: true);
    }

    protected override void OnCreated()
    {
        // The grid is scaled, and its bricks are not.
        (Object.Layer, Object.LocalScale) = (Layers.Square, Vector3.One / Object.Parent!.Scale);
        (_collider = Object.Add(new BoxCollider { Size = new Vector3(size, 1) })).Hit += OnHit;
        Look = Object.Add(new BlockLook(game.Effects, () => game.Spawn.Blocks.Return(this)));
    }

    private void OnHit(Collider other, Vector3 normal)
    {
        if (other.Object.Get<IHitter>() is not { } hitter)
            return;

        Hardness--;
        _collider.Enabled = !IsBroken;

        if (IsBroken)
            Look.PlayDestroy(isLost: false);
        else
            Look.PlayCrushed(Hardness, -normal.AsVector2());

        hitter.Hits.Report(this);
    }
}
