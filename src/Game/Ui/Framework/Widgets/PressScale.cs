namespace Kav.Ui.Framework;

/// <summary>A button that swells while it is held.</summary>
public class KavButtonEx : KavButton
{
    public Vector3 scaleVector = new(1.05f);
    public float duration = 0.05f;

    protected override void OnCreated()
    {
        base.OnCreated();
        PressScale.Install(this, () => (scaleVector, duration));
    }
}

/// <summary>A toggle that swells while it is held.</summary>
public class KavToggleEx : UIToggle
{
    public Vector3 scaleVector = new(1.05f);
    public float duration = 0.05f;

    protected override void OnCreated()
    {
        base.OnCreated();
        PressScale.Install(this, () => (scaleVector, duration));
    }
}

/// <summary>Scales a control while it is held down.</summary>
internal sealed class PressScale : Component
{
    private Vector3 _originalScale;
    private Tween? _scaleTween;

    public static void Install(Control control, Func<(Vector3 Scale, float Seconds)> settings)
    {
        var scale = control.Object.Add<PressScale>();

        control.Pressed.Subscribe(_ => scale.ChangeTo(settings().Scale, settings().Seconds)).AddTo(control);
        control.Released.Subscribe(_ => scale.ChangeTo(scale._originalScale, settings().Seconds)).AddTo(control);
    }

    protected override void OnCreated() => _originalScale = Object.LocalScale;

    // What is hidden hears of no release.
    protected override void OnDisabled()
    {
        _scaleTween?.Kill();
        Object.LocalScale = _originalScale;
    }

    private void ChangeTo(Vector3 scale, float seconds)
    {
        _scaleTween?.Kill();
        _scaleTween = this.Tween(Object.LocalScale, scale, seconds, Clock.Unscaled, value => Object.LocalScale = value);
    }
}
