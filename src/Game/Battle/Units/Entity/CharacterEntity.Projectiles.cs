using Kav.Battle.Rules;

namespace Kav.Battle.Units;

public sealed partial class CharacterEntity
{
    /// <summary>Hidden shots fly on, and hit.</summary>
    public void SetOwnedProjectileVisible(bool show) => Spare<_ProjProcessComponent>.Current.ForEachInUse(
        (Owner: this, show),
        static (shot, order) =>
        {
            if (shot.caster == order.Owner)
                shot.SetVisual(order.show);
        });

    /// <summary>Looses one shot straight ahead, or several in a fan.</summary>
    private void ProcessProjectile(in OperationSource source, HitEventInfo hit, SkillProjectileBasicDataContainer projectile)
    {
        var performer = Performer(source.IsPersonaSkill);
        var muzzle = hit.useBone ? performer.Bone(hit.boneName) : performer.Object;
        var start = muzzle.Position + hit.pos;
        var (count, spread) = (projectile.data.count, projectile.data.angle);

        if (hit.useBone && muzzle == performer.Object)
            CLogger.LogWarning("[ProcessProjectile] cannot find bone {0}", hit.boneName);

        for (var index = 0; index < count; index++)
        {
            var turn = count == 1 ? 0 : spread * ((float)index / (count - 1) - 0.5f);
            Spare<_ProjProcessComponent>.Current.Take().Init(source, projectile, hit, start, Angles.Direction(performer.Object.Yaw + turn));
        }
    }
}
