using Engine.Graphics;

namespace Kav.Battle.Scene;

public sealed partial class CameraManager
{
    private SceneObject? _boss;
    private BossShot _bossShot;
    private float _bossHeight;
    private float _bossTime;

    /// <summary>Cuts to the boss and swings round to its face, until another mode takes over.</summary>
    public void FrameBoss(SceneObject boss, SPAWN_CAMERA_TYPE_12 type)
    {
        (_boss, _bossTime, _bossHeight) = (boss, 0, boss.InChildren<Figure>()?.Model?.Height ?? 2);

        _bossShot = type switch
        {
            SPAWN_CAMERA_TYPE_12.Big => new(Distance: 2.3f, Eye: 0.5f),
            SPAWN_CAMERA_TYPE_12.High => new(Distance: 2.1f, Eye: 1.1f),
            SPAWN_CAMERA_TYPE_12.BigHigh => new(Distance: 2.3f, Eye: 1),
            SPAWN_CAMERA_TYPE_12.Low => new(Distance: 2.4f, Eye: 0.25f),
            _ => new(Distance: 2.4f, Eye: 0.7f),
        };

        ChangeMode(CameraMode.BossEntrance);
    }

    private void CircleBoss()
    {
        const float Swing = 48;
        const float Approach = 0.45f;

        if (_boss == null)
            return;

        var left = 1 - Ease.OutCubic.At((_bossTime += Time.Delta) / BattleTimings.BossEntrance);
        var distance = _bossHeight * _bossShot.Distance * (1 + Approach * left);

        camRootTrans.Position = _boss.Position;
        camLocalTrans.LocalPosition =
            Angles.Direction(_boss.Yaw + Swing * left - 8) * distance + Vector3.UnitY * (_bossHeight * _bossShot.Eye);
        camLocalTrans.LookAt(_boss.Position + Vector3.UnitY * (_bossHeight * 0.48f));
    }

    /// <summary>Both in heights of the boss.</summary>
    private readonly record struct BossShot(float Distance, float Eye);
}
