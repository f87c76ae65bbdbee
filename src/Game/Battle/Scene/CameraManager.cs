using Engine.Graphics;
using Kav.Battle.Rules;

namespace Kav.Battle.Scene;

/// <summary>The battle's camera. It moves in real time, whatever the battle's speed, and never has a say in the fight.</summary>
public sealed partial class CameraManager : Component
{
    private const float strategySmoothScale = 30;
    private const float ftdTransitionTime = 3;

    /// <summary>The squad's middle is taken nearer to its back row, which would else stand behind the hero cards.</summary>
    private const float FromBackRow = 0.28f;

    /// <summary>No hero's feet come further down the picture than this, where -1 is its lower edge.</summary>
    private const float AboveCards = -0.34f;

    // Only part of the way: a healer far behind must not push the fight out of the picture.
    private const float AutoSkillLean = 0.3f;

    private readonly Zoom _autoSkill = new(Length: 12.5f, SmoothScale: 2, ReturnTime: 1, LeastShare: 0.92f);
    private readonly Zoom _personaSkill = new(Length: 11, SmoothScale: 3, ReturnTime: 1.4f);
    private SceneObject camLocalTrans = null!;
    private CameraShaker shaker = null!;
    private float ftdPassedTime;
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

    public float strategyZoomY { get; set; } = 50;

    public Vector3 StrategyCameraPos
    {
        get;
        set => camRootTrans.Position = field = value.Flat();
    }

    private SceneObject camRootTrans => Object;

    private bool IsPlayersOwn => currentMode is CameraMode.SkillIndicator or CameraMode.Strategy;

    /// <summary>Takes the main mode's view at once, so that the first picture is not a flight.</summary>
    public void InitCamera() => Framing(mainMode).Lerp(camRootTrans, camLocalTrans, camRootTrans.Position, 0, step: 1);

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

        if (IsPlayersOwn)
            StopShake();
    }

    public void ReturnToMainMode() => ChangeMode(mainMode);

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

    /// <summary>Answers how it was, for the caller to restore.</summary>
    public bool SetDOF(bool active)
    {
        (var before, StageLook.Current.DepthOfField) = (StageLook.Current.DepthOfField, active);
        return before;
    }

    protected override void OnCreated()
    {
        BattleService<CameraManager>.Instance = this;
        camLocalTrans = new SceneObject("Local", camRootTrans);

        var lens = new SceneObject("Main Camera", camLocalTrans) { Tag = "MainCamera" };
        shaker = lens.Add<CameraShaker>();
        MainCamera = lens.Add<Camera>();
    }

    protected override void OnLateUpdate()
    {
        var step = Time.UnscaledDelta;
        UpdateDarkLayer();

        switch (currentMode)
        {
            case CameraMode.FrontFacing or CameraMode.FrontToDiagonal: FollowHeroes(step); break;
            case CameraMode.SkillIndicator: FrameAimingHero(step); break;
            case CameraMode.Strategy: LookDown(step); break;
            case CameraMode.AutoSkill: UpdateZoom(_autoSkill, step); break;
            case CameraMode.PersonaSkill: UpdateZoom(_personaSkill, step); break;
            case CameraMode.BossEntrance: CircleBoss(); break;
        }
    }

    private CameraLerpData Framing(CameraMode mode) =>
        mode == CameraMode.FrontToDiagonal && ftdPassedTime >= ftdTransitionTime ? CameraLerpData.Diagonal : CameraLerpData.FrontFacing;

    private void FollowHeroes(float step)
    {
        var (least, most) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));

        foreach (var unit in BattleManager.Instance.EntityList)
        {
            if (unit.IsAlive && unit.side != SideType.Enemy)
                (least, most) = (Vector3.Min(least, unit.Object.Position), Vector3.Max(most, unit.Object.Position));
        }

        if (least.X > most.X)
            return;

        var middle = new Vector3((least.X + most.X) / 2, 0, float.Lerp(least.Z, most.Z, FromBackRow));
        var spread = Math.Max(most.X - least.X, most.Z - least.Z);
        Framing(currentMode).Lerp(camRootTrans, camLocalTrans, ClearOfCards(middle), spread, step);
        ftdPassedTime += currentMode == CameraMode.FrontToDiagonal ? step : 0;
    }

    /// <summary>Takes a place for the camera back as far as the rearmost hero needs.</summary>
    private Vector3 ClearOfCards(Vector3 middle)
    {
        var drop = AboveCards * MathF.Tan(float.DegreesToRadians(MainCamera.FieldOfView / 2));
        var (eye, sight) = (camLocalTrans.LocalPosition, Vector3.Transform(new Vector3(0, drop, 1), camLocalTrans.LocalRotation));

        if (sight.Y >= 0)
            return middle;

        var (cardsEdge, ahead, hidden) = (middle + eye - sight * (eye.Y / sight.Y), sight.Flat().Normalized(), 0f);

        foreach (var hero in BattleManager.Instance.HeroBySlotList)
        {
            if (hero is { IsAlive: true })
                hidden = Math.Max(hidden, Vector3.Dot(cardsEdge - hero.Object.Position, ahead));
        }

        return middle - ahead * hidden;
    }

    private void FrameAimingHero(float step)
    {
        _drift += Time.Delta / 4;
        var sway = new Vector3(MathF.Sin(_drift), MathF.Sin(120 + 2 * _drift), MathF.Sin(240 + _drift));
        CameraLerpData.Aiming.Lerp(camRootTrans, camLocalTrans, skillIndicatorCameraPos, 0, step, sway);
    }

    private void LookDown(float step)
    {
        var share = Math.Min(step * strategySmoothScale, 1);
        camLocalTrans.LocalPosition = Vectors.Slerp(camLocalTrans.LocalPosition, Vector3.UnitY * strategyZoomY, share);
        camLocalTrans.LocalRotation = Quaternion.Lerp(camLocalTrans.LocalRotation, Angles.Euler(90, 0, 0), share);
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
        var target = currentMode == CameraMode.AutoSkill ? ClearOfCards(_zoomTarget) : _zoomTarget;
        camRootTrans.Position = Vector3.Lerp(camRootTrans.Position, target, share);
        camLocalTrans.LocalPosition = Vectors.Slerp(camLocalTrans.LocalPosition, _zoomOffset, share);
        _zoomPassedTime += step;
    }

    /// <param name="Length">How near the camera wants to come, in metres.</param>
    /// <param name="LeastShare">How much of its present distance it keeps, so that a spread squad stays in the picture.</param>
    private sealed record Zoom(float Length, float SmoothScale, float ReturnTime, float LeastShare = 0);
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
