namespace Kav.Ui.Framework;

public enum TextCaseType
{
    None,
    Uppper,
    Lower,
}

/// <summary>A label that can force a case, take its colour from a set, and announce a tooltip key when it is tapped.</summary>
public class UIText : Label
{
    private const string m_UndefinedKey = "Undefined";

    public bool m_Tooltip = true;
    public string? m_TooltipKey;
    public string? m_LocalizationKey;
    public object[]? m_LocalizationArgs;

    private IDisposable? m_TooltipDisposable;
    private string _written = "";

    public UiRect? m_TooltipTransform { get; set; }

    public ColorSetData? m_ColorSetData { get; set; }

    public TextCaseType m_TextCase
    {
        get;
        set
        {
            field = value;
            Show(_written);
        }
    }

    public override Color Color
    {
        get => m_ColorSetData?.normalColor ?? base.Color;
        set => (m_ColorSetData, base.Color) = (null, value);
    }

    /// <summary>Reads in its case. Words set by code never keep the keys of those before.</summary>
    public override string Text
    {
        get => base.Text;
        set
        {
            (m_LocalizationKey, m_LocalizationArgs, m_TooltipKey) = (null, null, null);
            Show(value ?? "");
        }
    }

    public static Observable<string?> OnTooltipAsObservable() => Tooltips<UIText>.Keys;

    public void SetText(string text, string? tooltip)
    {
        (Text, m_TooltipKey) = (text, tooltip);
        SetupTooltipHandler();
    }

    /// <summary>Notes the key, which is also its tooltip; the words shown do not change.</summary>
    public void Localize(string? key, object[]? args = null)
    {
        m_TooltipKey = m_LocalizationKey = string.IsNullOrEmpty(key) ? m_UndefinedKey : key;
        m_LocalizationArgs = args;
        SetupTooltipHandler();
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        if (!string.IsNullOrEmpty(m_LocalizationKey))
            Localize(m_LocalizationKey, m_LocalizationArgs);
    }

    private void Show(string text) => (_written, base.Text) = (text, m_TextCase switch
    {
        TextCaseType.Uppper => text.ToUpperInvariant(),
        TextCaseType.Lower => text.ToLowerInvariant(),
        _ => text,
    });

    private void SetupTooltipHandler()
    {
        if (m_Tooltip && m_TooltipKey != m_UndefinedKey)
            m_TooltipDisposable ??= Tooltips<UIText>.Listen(m_TooltipTransform ?? Rect, () => m_TooltipKey).AddTo(this);
    }
}
