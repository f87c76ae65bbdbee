namespace Kav.Ui.Framework;

public interface IBasePopupView
{
    void SetActive(bool active);

    void SetAsLastSibling();

    void Appear(bool force);

    void Disappear();

    Observable<bool> OnAppearAsObservable();

    Observable<bool> OnDisappearAsObservable();
}

public interface IPopupView : IBasePopupView
{
    bool Loading { set; }

    /// <summary>Dims the popup while another lies over it.</summary>
    bool InnerBlockLayer { set; }

    Button? CloseButton { get; }

    IReadOnlyList<Button> CloseButtonList { get; }
}

/// <summary>
/// The root of a popup that is opened by its tag. One with an animation of its own announces its coming and going after it.
/// </summary>
public class CPopupView : View, IPopupView
{
    public CConstants.PopupTag m_PopupTag;

    protected readonly Subject<bool> m_OnAppear = new();
    protected readonly Subject<bool> m_OnDisappear = new();

    private SceneObject? m_LoadingCircle;
    private SceneObject? m_InnerBlockLayer;

    public CConstants.PopupTag PopupTag => m_PopupTag;

    public Button? CloseButton { get; set; }

    public IReadOnlyList<Button> CloseButtonList { get; set; } = [];

    public bool Loading
    {
        set => ShowOver(ref m_LoadingCircle, "Loading/UI_Loading", value);
    }

    public bool InnerBlockLayer
    {
        set => ShowOver(ref m_InnerBlockLayer, CPopupModel.BlockLayerAddress, value);
    }

    /// <summary>A copy of an item template, for the rows of a list.</summary>
    public static SceneObject InstantiateUI(SceneObject template, SceneObject parent) => Template.Copy(template, parent);

    public void SetActive(bool active) => Object.SetActive(active);

    public void SetAsLastSibling() => Object.SetAsLastSibling();

    public virtual void Appear(bool force) => m_OnAppear.OnNext(true);

    public virtual void Disappear() => m_OnDisappear.OnNext(true);

    public Observable<bool> OnAppearAsObservable() => m_OnAppear;

    public Observable<bool> OnDisappearAsObservable() => m_OnDisappear;

    private void ShowOver(ref SceneObject? layer, string address, bool isShown)
    {
        if (isShown)
            layer ??= Template.Instantiate(address, Object);

        layer?.SetActive(isShown);
    }
}
