using Engine.Graphics;
using Kav.Framework.Components;

namespace Kav.Battle.Units.Looks;

/// <summary>
/// How much of a figure is there, whether it flashes and reels, and how it comes round when its unit turns. No rule reads any of it.
/// </summary>
public sealed class UnitLook(Figure figure) : Component
{
    private const float FlashSeconds = 0.35f;
    private const float BrightestFlash = 0.6f;
    private const float ImpactSeconds = 0.08f;
    private const float ReelSeconds = 0.4f;

    // A blow that comes sooner is lost in the last one: a boss under five blades would only shiver.
    private const float SteadyAgainAfter = 0.2f;
    private const float TurnPerSecond = 1080;
    private const float UsualRadius = 0.5f;
    private const float GreatestGirth = 1.7f;

    private bool _isHero;
    private float _flashLeft;
    private (float Seconds, float Force) _reel;
    private Quaternion _facing;
    private float _yaw;
    private float? _shownYaw;
    private SceneObject? _audience;

    public Figure Figure { get; } = figure;

    /// <summary>A monster's fading in.</summary>
    public Fade Arrival { get; } = new();

    /// <summary>Stepping aside for a persona, and the last fading of the dead.</summary>
    public Fade Presence { get; } = new();

    /// <summary>Holds the fades where they are.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>How much larger than a hero's the effects on it have to be.</summary>
    public float Girth => Math.Clamp(Figure.Model!.Radius / UsualRadius, 1, GreatestGirth);

    public Color ElementColor => Color.From(new Vector4(Figure.Model!.Color, 1));

    public void Flash(bool isHero) => (_flashLeft, _isHero) = (FlashSeconds, isHero);

    /// <param name="force">0 to 1. Large bodies give way less.</param>
    /// <param name="isHeld">The blow is so hard that the body stands still under it for a moment.</param>
    public void Reel(float force, bool isHeld)
    {
        if (_reel.Force == 0 || _reel.Seconds >= SteadyAgainAfter)
            _reel = (isHeld ? -ImpactSeconds : 0, force / Girth);
    }

    /// <summary>It turns to the audience and cheers until it is reset, whatever its unit does.</summary>
    public void Cheer(SceneObject audience)
    {
        _audience = audience;
        Figure.Play("win");
    }

    public void Reset()
    {
        Figure.Stop();
        Arrival.Set(1);
        Presence.Set(1);
        (_flashLeft, _reel, _shownYaw, _facing, _audience) = (0, default, null, default, null);
        Figure.Visible = true;
        Show();
    }

    protected override void OnLateStep()
    {
        if (!IsFrozen)
        {
            Arrival.Advance(Time.StepSeconds);
            Presence.Advance(Time.StepSeconds);
        }

        _flashLeft = MathF.Max(_flashLeft - Time.StepSeconds, 0);
        _reel = _reel.Seconds < ReelSeconds ? _reel with { Seconds = _reel.Seconds + Time.StepSeconds } : default;
        ComeRound();
    }

    protected override void OnLateUpdate() => Show();

    private void Show()
    {
        var flash = _flashLeft / FlashSeconds;

        // A big one is hit by five at once, and would never show its colours.
        Figure.Flash = flash * flash * BrightestFlash / (Girth * Girth);
        var (tint, shake) = GlobalShaderValue.InForce.HitReaction(_isHero, _flashLeft);
        (Figure.FlashTint, Figure.Shake) = (tint, shake * flash);
        Figure.Recoil = _reel;
        Figure.Dissolve = 1 - MathF.Min(Arrival.Value, Presence.Value);
    }

    // By the rules a unit faces its target at once; the figure follows in a few steps.
    private void ComeRound()
    {
        var hasTurned = Object.LocalRotation != _facing;

        if (hasTurned)
            (_facing, _yaw) = (Object.LocalRotation, Object.Yaw);

        var aim = _audience is { } audience ? Angles.YawOf(audience.Position - Object.Position) : _yaw;

        if (!hasTurned && _shownYaw == aim)
            return;

        var lag = Angles.Delta(aim, _shownYaw ?? aim);
        lag = MathF.CopySign(MathF.Max(MathF.Abs(lag) - TurnPerSecond * Time.StepSeconds, 0), lag);
        _shownYaw = aim + lag;
        Figure.Object.LocalRotation = Angles.FromYaw(_shownYaw.Value - _yaw);
    }
}
