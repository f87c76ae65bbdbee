namespace Kav.Ui.Framework;

/// <summary>
/// Darkens what lies behind a window. Above another veil it only adds a tint, so that two windows do not turn the room black.
/// </summary>
public sealed class VeilShade : UiComponent
{
    private const float Alone = 0.78f;
    private const float AboveAnother = 0.5f;
    private const float FadeSeconds = 0.2f;

    private static VeilStack Open => GameLoop.Current.Service<VeilStack>();

    private float Wanted => Open.Veils[0] == this ? Alone : AboveAnother;

    private Image Picture => field ??= Object.Get<Image>()!;

    protected override void OnEnabled()
    {
        Open.Veils.Add(this);
        Picture.Alpha = Wanted;
    }

    protected override void OnDisabled() => Open.Veils.Remove(this);

    // When the veil below closes before this one, this one has to darken the room alone.
    protected override void OnUpdate()
    {
        if (Picture.Alpha is var alpha && alpha != Wanted)
            Picture.Alpha = Math.Min(alpha + Time.UnscaledDelta / FadeSeconds, Wanted);
    }

    /// <summary>The veils on the screen, in the order of their coming.</summary>
    private sealed class VeilStack
    {
        public List<VeilShade> Veils { get; } = [];
    }
}
