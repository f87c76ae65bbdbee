/*
 * Shows a unit's state on screen through fades, a health bar, a ring and a warning shape.
 * InitVisual builds the bar and the ring once, and ResetVisual brings everything back to rest at
 * each ReEnable. Look.Arrival carries a monster's entrance and Look.Presence the persona dissolve,
 * whose last direction didDissolve remembers. OnTimeUpdate calls UpdateHPBar, which refreshes the
 * shown share of health and runs down the bar's time.
 */
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units;

// Coming and going, the bar above the head, the ring under the feet, and the warning before a great blow.
public sealed partial class CharacterEntity
{
    private const float SpawnFadeSeconds = 1.25f;
    private const float HPBarSeconds = 3;
    private const float RingGrowSeconds = 0.1f;
    private const float SelectedRingScale = 1.5f;

    private readonly WarningShape skillIndicator = new();
    private HealthBar _bar = null!;
    private GroundShape _ring = null!;
    /// <summary>
    /// Seconds until UpdateHPBar hides the bar. Infinity keeps it up, since taking a step from
    /// infinity leaves infinity.
    /// </summary>
    private float remainingHPBarTime;
    private Tween? bottomIndicatorScaleTween;

    /// <summary>Whether the unit has dissolved to make way for a persona's skill.</summary>
    public bool didDissolve { get; private set; }

    public bool IsHPBarShown => _bar.Object.ActiveSelf;

    public void SetTaintedMat(bool value) => Look.Figure.Tainted = value;

    public void CheckAndSetTaintedMat() => SetTaintedMat(Row.is_tainted);

    /// <param name="value">1 is whole, 0 is gone.</param>
    public void SetDissolve(float value) => Look.Presence.Set(value);

    /// <param name="value">How far a monster has faded in: 0 is not at all, 1 is whole.</param>
    public void SetDissolveAndShadow(float value) => Look.Arrival.Set(value);

    public void ReadySpawn() => SetDissolveAndShadow(0);

    public void SetAlreadySpawned() => SetDissolveAndShadow(1);

    public void OnSpawnStart() => Look.Arrival.Run(0, 1, SpawnFadeSeconds);

    public void PlayDissolve(float time, bool forceExecute = false)
    {
        if (didDissolve && !forceExecute)
            return;

        didDissolve = true;
        SetTaintedMat(false);
        // Starts from the present value, so a unit caught at 0.4 fades from 0.4 to 0 without
        // jumping back to whole.
        Look.Presence.Run(Look.Presence.Value, 0, time);
    }

    public void PlayUnDissolve(float time, bool forceExecute = false)
    {
        if (!didDissolve && !forceExecute)
            return;

        didDissolve = false;
        CheckAndSetTaintedMat();
        Look.Presence.Run(0, 1, time);
    }

    public void PlayHitEffectAnimation() => Look.Flash(IsHero);

    public void ShowHPBar() => ShowHPBarFor(float.PositiveInfinity);

    public void ShowHPBarTemporary() => ShowHPBarFor(HPBarSeconds);

    public void HideHPBar() => _bar.Object.SetActive(false);

    public void ShowBottomIndicator()
    {
        UnitPalette.Dress(_ring, this);
        // The ring is dressed either way, but stays hidden under a dissolved unit.
        _ring.Object.SetActive(!didDissolve);
    }

    public void HideBottomIndicator() => _ring.Object.SetActive(false);

    public void RemoveBottomIndicator()
    {
        // The tween has to stop first, or it would go on writing its own scale over the reset to
        // one.
        StopBottomIndicatorScaleTween();
        HideBottomIndicator();
        _ring.Object.LocalScale = Vector3.One;
    }

    public void EnlargeBottomIndicator() => ScaleRing(SelectedRingScale);

    public void ReduceBottomIndicator() => ScaleRing(1);

    public void StopBottomIndicatorScaleTween()
    {
        bottomIndicatorScaleTween?.Kill();
        bottomIndicatorScaleTween = null;
    }

    public void ShowSkillIndicator(float totalTime, HitEventInfo hitData, Vector3 skillDir) =>
        skillIndicator.Show(totalTime, hitData, Position, skillDir);

    public void HideSkillIndicator() => skillIndicator.Hide();

    public void SetSkillIndicatorVisible(bool show) => skillIndicator.SetVisible(show);

    private void InitVisual()
    {
        _bar = new SceneObject("HPBar", ce.Bone(CharacterModel.HeadBone), active: false).Add<HealthBar>();
        _ring = new SceneObject("Ring", ce.Bone(CharacterModel.ShadowBone), active: false).Add<GroundShape>();
    }

    private void ResetVisual()
    {
        didDissolve = false;
        Look.Reset();
        // Reads the row, so SetStat must have run before the unit is reset.
        CheckAndSetTaintedMat();
        Object.SetLayerRecursively(Layers.Hero);
        UnitPalette.Dress(_bar, this);
        HideHPBar();
        RemoveBottomIndicator();
    }

    // Heroes have their cards, and a boss has the bar at the top of the screen.
    private void ShowChangedHealth()
    {
        if (!IsHero && !isBoss && !didDissolve)
            ShowHPBarTemporary();
    }

    private void ShowHPBarFor(float seconds)
    {
        // Replaces the time left instead of adding to it: a second hit after 2 seconds leaves 3
        // seconds, not 4.
        remainingHPBarTime = seconds;
        _bar.Value = MathF.Max(CurrentHPPerc, 0);
        _bar.Object.SetActive(true);
    }

    private void UpdateHPBar()
    {
        // Stands before the early return because a hero's ring follows health even while the bar
        // is hidden.
        if (IsHero)
            _ring.Fill = CurrentHPPerc;

        if (!IsHPBarShown)
            return;

        _bar.Value = CurrentHPPerc;

        if ((remainingHPBarTime -= Time.StepSeconds) <= 0)
            HideHPBar();
    }

    private void ScaleRing(float scale)
    {
        // Only one tween may write the scale. The new one starts where the old one stopped, so
        // reducing a ring caught at 1.3 runs from 1.3 to 1.
        StopBottomIndicatorScaleTween();

        bottomIndicatorScaleTween = this.Tween(
            _ring.Object.LocalScale, new Vector3(scale), RingGrowSeconds, Clock.Unscaled, value => _ring.Object.LocalScale = value);
    }
}
