using Engine.Graphics;

namespace Kav.Battle.Scene;

public sealed partial class CameraManager
{
    private const float CloseUpLens = 41;

    private SceneObject? _boss;
    private BossShot _bossShot;
    private float _bossHeight;
    private float _bossTime;

    /// <summary>Cuts to the boss and swings round to its face, until another mode takes over.</summary>
    public void FrameBoss(SceneObject boss, SPAWN_CAMERA_TYPE_12 type) => CutTo(boss, type switch
    {
        SPAWN_CAMERA_TYPE_12.Big => new(Distance: 2.3f, Eye: 0.5f),
        SPAWN_CAMERA_TYPE_12.High => new(Distance: 2.1f, Eye: 1.1f),
        SPAWN_CAMERA_TYPE_12.BigHigh => new(Distance: 2.3f, Eye: 1),
        SPAWN_CAMERA_TYPE_12.Low => new(Distance: 2.4f, Eye: 0.25f),
        _ => new(Distance: 2.4f, Eye: 0.7f),
    });

    /// <summary>Fills the picture with a persona in its cut scene, seen a little from below.</summary>
    public void FramePersona(SceneObject figure) => CutTo(figure, new BossShot(Distance: 1.9f, Eye: 0.55f, Aim: 0.72f));

    private void CutTo(SceneObject star, BossShot shot)
    {
        (_boss, _bossShot, _bossTime) = (star, shot, 0);
        _bossHeight = (star.InChildren<Figure>()?.Model?.Height ?? 2) * star.Scale.Y;
        MainCamera.FieldOfView = CloseUpLens;
        ChangeMode(CameraMode.BossEntrance);
    }

    // The fight goes on at once, so there is no time to fly home.
    private void CutBack()
    {
        MainCamera.FieldOfView = FightLens;
        InitCamera();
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
        camLocalTrans.LookAt(_boss.Position + Vector3.UnitY * (_bossHeight * _bossShot.Aim));
    }

    /// <summary>All in heights of the figure.</summary>
    private readonly record struct BossShot(float Distance, float Eye, float Aim = 0.48f);
}
