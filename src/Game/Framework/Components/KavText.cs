namespace Kav.Framework.Components;

/// <summary>
/// A label that takes its words from the string table. A key that is not there shows in red, so that nobody overlooks it.
/// </summary>
public partial class KavText : Label
{
    public string m_BundleKey = "";

    private Color? m_BeforeColor;

    internal static void Show(Label label, string key) => label.Text = LookUp(label, key) ?? "CAUTION!!\nNot found bundle!!";

    protected override void OnCreated()
    {
        base.OnCreated();
        Show(this, m_BundleKey);

        if (Object.InParents<KavButtonHasText>() is { } button)
            button.OnChageStateAsObservable().Subscribe(state => OnChageState((ControlState)state, button.disabledColor)).AddTo(this);
    }

    private void OnChageState(ControlState state, Color disabledColor)
    {
        if (state == ControlState.Disabled && m_BeforeColor is null)
            (m_BeforeColor, Color) = (Color, Color.From(Color.Rgba - disabledColor.Rgba));
        else if (state is ControlState.Normal or ControlState.Highlighted && m_BeforeColor is { } before)
            (m_BeforeColor, Color) = (null, before);
    }

    private static string? LookUp(Label label, string key)
    {
        if (Words.Find(key.Trim()) is { } text)
            return text;

        CLogger.LogError($"{label.Name} 컴포넌트의 KavText 에 해당하는 번들키가 존재하지 않습니다. - {key}");
        label.Color = new Color(1, 0, 0);

        return null;
    }
}

/// <summary>Gives a plain label beside it the words of a key of the string table.</summary>
public sealed class KavStringTable : Component
{
    public string BundleKey { get; set; } = "";

    protected override void OnStarted() => Object.Components.OfType<Label>().ForAll(label => KavText.Show(label, BundleKey));
}
