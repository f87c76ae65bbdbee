using Engine.Physics;

namespace Kav.Minigames.Shooter;

// The gun, which finds its own targets and fires in its own rhythm.
public sealed partial class CTTHero
{
    private const float FirstShotSeconds = 0.1f;

    /// <summary>The share of the way to its target that the gun turns in a second, taken anew in each step.</summary>
    private const float AimRate = 10;

    /// <summary>How much larger than the screen the gun's sight is.</summary>
    private const float SightShare = 1.2f;

    private readonly Collider[] _seen = new Collider[256];
    private SceneObject bulletPos = null!;
    private float _untilShot;

    /// <summary>The gun. Shots leave along its forward direction.</summary>
    public SceneObject bodyWeaponEffectPos { get; private set; } = null!;

    /// <summary>Stays until another monster is in sight or this one is removed, which is some seconds after its death.</summary>
    public CTTMonster? attackTarget { get; set; }

    public Flock<CTTWeaponCollider> Bullets { get; private set; } = null!;

    /// <summary>The projectile that is fired under <see cref="TTStageData.testBullet"/>.</summary>
    public int projectileNum { get; private set; }

    private ProjectileTemplate[] projectiles => game.Values.Projectiles;

    /// <summary>Whether a place is on the screen, or no more than a fifth of its size beyond an edge.</summary>
    public bool IsObjectInExpandedArea(Vector3 place) => game.Camera.Sees(place, share: 1.4f);

    /// <summary>The living monsters in the gun's sight, valid until the next call.</summary>
    public ReadOnlySpan<Collider> GetVisibleColliders()
    {
        var sight = game.Camera.HalfView * SightShare;

        return _seen.AsSpan(0, PhysicsWorld.Current.OverlapBox(game.World.Focus, sight, yaw: 0, _seen, Layers.MaskOf(Layers.Enemy)));
    }

    private void AddWeapon()
    {
        var bulletParent = new SceneObject("Bullets", game.Object);

        bodyWeaponEffectPos = new SceneObject("Gun", Object);
        bulletPos = new SceneObject("Muzzle", bodyWeaponEffectPos) { LocalPosition = Vector3.UnitZ * game.Values.Hero.Muzzle };
        Bullets = new(bulletParent, "Bullet", () => new CTTWeaponCollider(Bullets));
    }

    private void InitHeroSkill() => _untilShot = FirstShotSeconds;

    // Slowed time does not slow the gun, but a pause stops it. What is left over of a frame counts, so all frame rates fire alike.
    private void RunGun()
    {
        if (!game.StageData.isShootBullet || Time.Delta == 0 || (_untilShot -= Time.UnscaledDelta) > 0)
            return;

        _untilShot = Math.Max(_untilShot + game.StageData.bulletCooltime, 0);
        ChooseTarget();

        if (!game.ttStageData.testNoBullet)
            CreateBullet();
    }

    private void ChooseTarget()
    {
        var nearest = float.PositiveInfinity;

        foreach (var seen in GetVisibleColliders())
        {
            var distance = Vector3.DistanceSquared(seen.Object.Position, Place);

            if (distance < nearest)
                (nearest, attackTarget) = (distance, seen.Object.Get<CTTMonster>());
        }
    }

    private void CreateBullet()
    {
        var stage = game.StageData;
        var template = projectiles[game.ttStageData.testBullet ? projectileNum : stage.bulletPrefabIdx];
        var speed = CTTMain.SpeedAfterPush(stage.bulletSpeed, template.Mass);

        Bullets.Take(bulletPos.Position).Launch(template.Picture, bodyWeaponEffectPos.Yaw, speed);
        game.PlaySound("snd_player_shot", semitones: Dice.Effects.Range(-0.7f, 0.7f));
        Look.Kick();
    }

    private void CheckDirection()
    {
        if (attackTarget == null)
            return;

        var yaw = bodyWeaponEffectPos.Yaw;

        bodyWeaponEffectPos.Yaw = yaw + Angles.Delta(yaw, Angles.YawOf(attackTarget.Place - Place)) * AimRate * Time.Delta;
    }
}
