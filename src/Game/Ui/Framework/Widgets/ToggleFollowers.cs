using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>Shows the value of the toggle on its own object, from its first frame on.</summary>
public abstract class ToggleFollower : MonoBase
{
    protected abstract void Show(bool isOn);

    protected override void OnStarted() => Object.Get<Toggle>()?.Values.Subscribe(Show).AddTo(this);
}

/// <summary>Swaps a picture.</summary>
public sealed class KavToggleImageControl : ToggleFollower
{
    public Image? m_TargetImage;
    public Picture? m_SelectedImage;
    public Picture? m_UnselectedImage;

    protected override void Show(bool isOn) => m_TargetImage?.Picture = isOn ? m_SelectedImage : m_UnselectedImage;
}

/// <summary>Keeps an object active while the toggle is on.</summary>
public sealed class KavToggleObjectControl : ToggleFollower
{
    public SceneObject? m_ActivateObject;

    protected override void Show(bool isOn)
    {
        if (m_ActivateObject != null)
            m_ActivateObject.SetActive(isOn);
        else
            Log.Warning($"{Object.Path} has no {nameof(m_ActivateObject)}.");
    }
}

/// <summary>Colours the labels of one class on and below the toggle.</summary>
public abstract class ToggleTextFollower<TLabel> : ToggleFollower
    where TLabel : Label
{
    public Color m_SelectedColor = Color.White;
    public Color m_UnselectedColor = Color.White;

    protected override void Show(bool isOn) =>
        Object.AllInChildren<TLabel>().ForEach(label => label.Color = isOn ? m_SelectedColor : m_UnselectedColor);
}

public sealed class KavToggleTextControl : ToggleTextFollower<Label>;

public sealed class KavToggleRichTextControl : ToggleTextFollower<RichText>;
