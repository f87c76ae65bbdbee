using Engine.Assets.Pictures;
using Engine.Graphics;
using Engine.Physics;

namespace Kav.Minigames.Shooter;

/// <summary>A shot of the hero's gun. It hurts the first monster that it touches, and no other.</summary>
public sealed partial class CTTWeaponCollider(Flock<CTTWeaponCollider> flock) : Component
{
    private const float Radius = 0.4f;
    private const float Lifetime = 3;

    /// <summary>The way in units for which it stays unseen, so that its tail does not show behind the tub.</summary>
    private const float HiddenWay = 0.5f;

    private Body _body = null!;
    private WorldSprite _sprite = null!;
    private Moment _launch;
    private float destroyTime;

    public void Launch(Picture picture, float yaw, float speed)
    {
        (_sprite.Picture, _sprite.Turn, _body.Velocity) = (picture, yaw, Angles.Direction(yaw) * speed);
        (_launch, destroyTime) = (Moment.Now, Lifetime);
    }

    public void DestroySelf() => flock.Return(this);

    protected override void OnCreated()
    {
        Object.Layer = Layers.Bullet;
        Object.Add(new CircleCollider { Radius = Radius, IsTrigger = true, SensedLayers = Layers.MaskOf(Layers.Enemy) }).Entered += Hit;
        _body = Object.Add<Body>();
        _sprite = WorldSprite.Create(Object, null, Depth.Shots);
    }

    protected override void OnLateUpdate()
    {
        _sprite.Visible = _launch.Age * _body.Velocity.Length() >= HiddenWay;

        if (_launch.Age >= destroyTime)
            DestroySelf();
    }

    // The physics tells a trigger that has been switched off of no further colliders.
    private void Hit(Collider other)
    {
        DestroySelf();
        other.Object.Get<CTTMonster>()!.ApplyDamage(isAttack: true);
    }
}
