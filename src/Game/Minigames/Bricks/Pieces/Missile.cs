using Engine.Graphics;
using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>One of a pair of rockets. It climbs until it meets a brick, the boss or the roof, and reports through its paddle.</summary>
public sealed class Missile(Paddle paddle, Vector2 box) : Component, IHitter
{
    private const float Speed = 2;

    private Body _body = null!;
    private WorldSprite _sprite = null!;
    private Moment _launch;

    public HitEvents Hits => paddle.MissileHits;

    protected override void OnCreated()
    {
        Object.Layer = Layers.Bullet;
        Object.Add(new BoxCollider { Size = new Vector3(box, 1) });
        _sprite = WorldSprite.Create(Object, "bricks/rocket", Depth.Items);
        _body = Object.Add(new Body { SolidLayers = Layers.MaskOf(Layers.Wall, Layers.Square, Layers.Enemy) });
        _body.Collided += (_, _) => paddle.Missiles.Return(this);
    }

    protected override void OnEnabled() => (_body.Velocity, _launch) = (Vector3.UnitY * Speed, Moment.Now);

    protected override void OnLateUpdate() =>
        _sprite.Stretch = new Vector2(1, 1 + 0.05f * Moment.Wave(0.09f)) * float.Lerp(0.5f, 1, _launch.Rise(0.12f, Ease.OutQuad));
}
