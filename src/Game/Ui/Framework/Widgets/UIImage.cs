using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>A picture that can announce a tooltip key when it is tapped.</summary>
[TemplateKind("sp")]
public class UIImage : Image
{
    public bool m_Tooltip = true;
    public string? m_TooltipKey;

    private IDisposable? m_TooltipDisposable;

    /// <summary>What takes the tap, if not its own rectangle.</summary>
    public UiRect? m_TooltipTransform { get; set; }

    /// <summary>A picture set by code never keeps the tooltip of the one before.</summary>
    public Picture? sprite
    {
        get => Picture;
        set => (m_TooltipKey, Picture) = (null, value);
    }

    public static Observable<string?> OnTooltipAsObservable() => Tooltips<UIImage>.Keys;

    public void SetSprite(Picture? sprite, string? tooltip)
    {
        (Picture, m_TooltipKey) = (sprite, tooltip);
        SetupTooltipHandler();
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        if (!string.IsNullOrEmpty(m_TooltipKey))
            SetupTooltipHandler();
    }

    private void SetupTooltipHandler()
    {
        if (m_Tooltip)
            m_TooltipDisposable ??= Tooltips<UIImage>.Listen(m_TooltipTransform ?? Rect, () => m_TooltipKey).AddTo(this);
    }
}

/// <summary>A picture that fades away as its process runs from 1 to 0.</summary>
public sealed class UIDissolveImage : UIImage
{
    public float DissolveProcess
    {
        get => Tint.A;
        set => Tint = Tint.WithAlpha(Math.Clamp(value, 0, 1));
    }
}

/// <summary>A picture that is drawn only outside the mask above it, such as the dark around a tutorial's hole.</summary>
public sealed class UIReverseMaskImage : Image
{
    public UIReverseMaskImage() => InvertsMask = true;
}

/// <summary>The tooltip keys that one class of widgets announces.</summary>
internal sealed class Tooltips<TWidget>
{
    private readonly Subject<string?> _keys = new();

    public static Subject<string?> Keys => GameLoop.Current.Service<Tooltips<TWidget>>()._keys;

    public static IDisposable Listen(UiRect area, Func<string?> key) =>
        area.Object.GetOrAdd<TouchArea>().Clicked.Subscribe(_ => Keys.OnNext(key()));
}
