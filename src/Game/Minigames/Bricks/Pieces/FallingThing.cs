using Engine.Graphics;
using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>Falls until the paddle takes it or it leaves the field.</summary>
public abstract class FallingThing(float radius) : Component
{
    /// <summary>Units a second.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Without it, it hangs where it is.</summary>
    public bool IsFalling { get; set; } = true;

    protected WorldSprite Sprite { get; private set; } = null!;

    protected Moment Dropped { get; private set; }

    protected abstract void Land(Paddle paddle);

    protected abstract void Vanish();

    protected override void OnCreated()
    {
        var sensed = Layers.MaskOf(Layers.Hero, Layers.Wall);

        Object.Layer = Layers.Item;
        Object.Add(new CircleCollider { Radius = radius, IsTrigger = true, SensedLayers = sensed }).Entered += OnEntered;
        Sprite = WorldSprite.Create(Object, null, Depth.Items);
    }

    protected override void OnEnabled() => (Dropped, IsFalling) = (Moment.Now, true);

    protected override void OnUpdate()
    {
        if (IsFalling)
            Object.Position -= Vector3.UnitY * (Speed * Time.Delta);
    }

    private void OnEntered(Collider other)
    {
        if (other.Object.Get<Paddle>() is { IsOutOfReach: false } paddle)
        {
            Vanish();
            Land(paddle);
        }
        else if (other.Name == "Border_Bottom")
        {
            Vanish();
        }
    }
}

/// <summary>What a broken brick drops: a lantern that helps, or a pennant that harms.</summary>
public sealed class Item(Spawn spawn, BricksEffects effects, float radius) : FallingThing(radius)
{
    public ItemData ItemData { get; private set; } = null!;

    public void PlaySkill(ItemData itemData) => (ItemData, Sprite.Picture) = (itemData, effects.PictureOf(itemData));

    protected override void Land(Paddle paddle) => paddle.ApplyItem(ItemData, Object.Position);

    protected override void Vanish() => spawn.Items.Return(this);

    protected override void OnLateUpdate()
    {
        Sprite.Stretch = new Vector2(Dropped.Rise(0.25f, Ease.OutBack));
        Sprite.Turn = ItemData.IsHarmful ? 0 : 8 * float.SinPi(2 * Dropped.Age / 1.2f);
        Sprite.Offset = ItemData.IsHarmful ? new Vector2(2 * Moment.Wave(0.07f), 0) : default;
    }
}

/// <summary>The nib that the boss drops. It costs a life.</summary>
public sealed class Bullet(Spawn spawn, float radius) : FallingThing(radius)
{
    public static string PictureFor(float hpProgress) => hpProgress <= Boss.FeverShare ? "bricks/nib_fever" : "bricks/nib_calm";

    /// <param name="progress">The share of its hardness that the boss has left.</param>
    public void PlayShoot(float progress) => Sprite.Show(PictureFor(progress));

    protected override void Land(Paddle paddle) => paddle.TakeBullet();

    protected override void Vanish() => spawn.Bullets.Return(this);
}
