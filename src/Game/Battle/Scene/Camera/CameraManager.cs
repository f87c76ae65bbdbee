using Engine.Graphics;

namespace Kav.Battle.Scene;

/// <summary>The battle's camera. It moves in real time, whatever the battle's speed, and never has a say in the fight.</summary>
public sealed partial class CameraManager : Component
{
    /// <summary>The lens of a fight, in degrees. A longer one would show less of the place.</summary>
    private const float FightLens = 35;

    // Only part of the way: a healer far behind must not push the fight out of the picture.
    private const float AutoSkillLean = 0.15f;

    private readonly Zoom _autoSkill = new(Length: 14, SmoothScale: 2, ReturnTime: 1, LeastShare: 0.97f);
    private readonly Zoom _personaSkill = new(Length: 16, SmoothScale: 3, ReturnTime: 1.4f, LeastShare: 0.85f);
    private SceneObject camLocalTrans = null!;
    private CameraShaker shaker = null!;
    private CameraLerpData _aiming = CameraLerpData.Aiming;
    private float _drift;
    private Vector3 _zoomTarget;
    private Vector3 _zoomOffset;
    private float _zoomPassedTime;

    public static CameraManager Instance => BattleService<CameraManager>.Instance!;

    public Camera MainCamera { get; private set; } = null!;

    public CameraMode mainMode { get; set; } = CameraMode.FrontFacing;

    public CameraMode currentMode { get; private set; }

    /// <summary>Where the hero stands who aims.</summary>
    public Vector3 skillIndicatorCameraPos { get; set; }

    private SceneObject camRootTrans => Object;

    private bool IsPlayersOwn => currentMode is CameraMode.SkillIndicator or CameraMode.Strategy;

    public void SyncCameraToHeroCenterPos()
    {
        var living = BattleManager.Instance.HeroList.FindAll(hero => hero.IsAlive);

        if (living.Count > 0)
            camRootTrans.Position = living.Aggregate(Vector3.Zero, (sum, hero) => sum + hero.Object.Position) / living.Count;
    }

    public void ChangeMode(CameraMode nextMode)
    {
        if (currentMode == CameraMode.BossEntrance && nextMode != currentMode)
            CutBack();

        currentMode = nextMode;

        // The field must not turn under the pointer.
        if (nextMode == CameraMode.SkillIndicator)
            _aiming = CameraLerpData.Aiming with { yRot = MainFraming.yRot };

        if (nextMode == CameraMode.Strategy)
            StrategyCameraPos = camRootTrans.Position;

        if (IsPlayersOwn)
            StopShake();
    }

    public void ReturnToMainMode() => ChangeMode(mainMode);

    /// <summary>While the player aims, up on a stick is up in the picture.</summary>
    public Vector3 StickToField(Vector2 stick) => Vector3.Transform(new Vector3(stick.X, 0, stick.Y), Angles.FromYaw(_aiming.yRot));

    public Vector2 FieldToStick(Vector3 direction) => AsSeen(direction, _aiming.yRot);

    public void PerformAutoSkillZoomIn(Vector3 targetPos)
    {
        if (!IsPlayersOwn && currentMode is not (CameraMode.PersonaSkill or CameraMode.BossEntrance))
            ZoomIn(CameraMode.AutoSkill, _autoSkill, Vector3.Lerp(camRootTrans.Position, targetPos, AutoSkillLean));
    }

    public void PerformPersonaSkillZoomIn(Vector3 targetPos) => ZoomIn(CameraMode.PersonaSkill, _personaSkill, targetPos);

    public void PlayShake(float amplitude, float frequency, float duration, int? seed = null)
    {
        if (!IsPlayersOwn)
            shaker.Shake(amplitude, frequency, duration, seed is { } fixedSeed ? new Dice(fixedSeed) : Dice.Effects);
    }

    public void StopShake() => shaker.Stop();

    protected override void OnCreated()
    {
        BattleService<CameraManager>.Instance = this;
        camLocalTrans = new SceneObject("Local", camRootTrans);

        var lens = new SceneObject("Main Camera", camLocalTrans) { Tag = "MainCamera" };
        shaker = lens.Add<CameraShaker>();
        MainCamera = lens.Add(new Camera { FieldOfView = FightLens });
    }

    protected override void OnLateUpdate()
    {
        var step = Time.UnscaledDelta;
        UpdateDarkLayer();
        EaseLens(step);

        switch (currentMode)
        {
            case CameraMode.FrontFacing or CameraMode.FrontToDiagonal: FollowFight(step); break;
            case CameraMode.SkillIndicator: FrameAimingHero(step); break;
            case CameraMode.Strategy: LookDown(step); break;
            case CameraMode.AutoSkill: UpdateZoom(_autoSkill, step); break;
            case CameraMode.PersonaSkill: UpdateZoom(_personaSkill, step); break;
            case CameraMode.BossEntrance: CircleBoss(); break;
        }

        Focus(step);
    }

    private void FrameAimingHero(float step)
    {
        _drift += Time.Delta / 4;
        var sway = new Vector3(MathF.Sin(_drift), MathF.Sin(120 + 2 * _drift), MathF.Sin(240 + _drift));
        _aiming.Lerp(camRootTrans, camLocalTrans, skillIndicatorCameraPos, 0, step, sway);
    }

    private void ZoomIn(CameraMode mode, Zoom zoom, Vector3 target)
    {
        (_zoomTarget, _zoomPassedTime) = (target.Flat(), 0);

        if (currentMode == mode)
            return;

        var present = camLocalTrans.LocalPosition;
        _zoomOffset = present.Normalized() * Math.Max(zoom.Length, present.Length() * zoom.LeastShare);
        ChangeMode(mode);
    }

    private void UpdateZoom(Zoom zoom, float step)
    {
        if (_zoomPassedTime >= zoom.ReturnTime)
        {
            ReturnToMainMode();
            return;
        }

        var share = Math.Min(step * zoom.SmoothScale, 1);
        camRootTrans.Position = Vector3.Lerp(camRootTrans.Position, _zoomTarget, share);
        camLocalTrans.LocalPosition = Vectors.Slerp(camLocalTrans.LocalPosition, _zoomOffset, share);
        _zoomPassedTime += step;

        if (currentMode == CameraMode.AutoSkill)
            KeepClearOfCards(step);
    }

    /// <param name="Length">How near the camera wants to come, in metres.</param>
    /// <param name="LeastShare">How much of its present distance it keeps, so that a spread squad stays in the picture.</param>
    private sealed record Zoom(float Length, float SmoothScale, float ReturnTime, float LeastShare);
}

public enum CameraMode
{
    Invalid,
    FrontFacing,
    FrontToDiagonal,
    SkillIndicator,
    Strategy,
    AutoSkill,
    PersonaSkill,
    BossEntrance,
}
