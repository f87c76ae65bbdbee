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
internal static class PressScale
{
    public static void Install(Control control, Func<(Vector3 Scale, float Seconds)> settings)
    {
        var (target, originalScale) = (control.Object, control.Object.LocalScale);
        Tween? scaleTween = null;

        control.Pressed.Subscribe(_ => ScaleTo(settings().Scale)).AddTo(control);
        control.Released.Subscribe(_ => ScaleTo(originalScale)).AddTo(control);

        void ScaleTo(Vector3 scale)
        {
            scaleTween?.Kill();
            scaleTween = control.Tween(target.LocalScale, scale, settings().Seconds, Clock.Unscaled, value => target.LocalScale = value);
        }
    }
}
