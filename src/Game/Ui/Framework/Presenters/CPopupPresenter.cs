using Kav.Sound.Global;
using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

/// <summary>The base of the records that a tagged popup is opened with.</summary>
public class CPopupConfig;

/// <summary>What a tagged popup does.</summary>
public abstract partial class CPopupPresenter : Presenter
{
    public CPopupConfig? Config { get; set; }

    public abstract bool HasCloseButton { get; }

    protected PopupTag m_Tag { get; set; }

    public abstract void Setup(PopupTag tag, PopupOptions options);

    public abstract void ClosePopup(bool disappear = true);

    /// <summary>The back key presses the close button, so that whoever waits for a no hears it. Without one it does nothing.</summary>
    public void OnEscape()
    {
        if (Object.Get<IPopupView>()?.CloseButton is not { Interactable: true } button)
            return;

        button.Click();
        Sound.Sounds.Play("ui.back");
    }

    /// <summary>An empty one if it was opened without a record of that type.</summary>
    public TConfig GetConfig<TConfig>()
        where TConfig : CPopupConfig, new() => Config as TConfig ?? new TConfig();

    /// <summary>Fills the view, at every opening. What was subscribed during the opening before has been ended.</summary>
    protected virtual void Init()
    {
    }
}

/// <inheritdoc/>
public class CPopupPresenter<T> : CPopupPresenter
    where T : class, IPopupView
{
    private IDisposable[]? _lasting;

    public T View => field ??= Object.Get<T>() ?? throw new InvalidOperationException($"m_View is null (Type = {typeof(T).Name})");

    public override bool HasCloseButton => View.CloseButton != null;

    public override void Setup(PopupTag tag, PopupOptions options)
    {
        m_Tag = tag;
        EndLastOpening();
        CPopupModel.Current.TopPopupTagAsObservable().Subscribe(top => OnTopPopupTag(top.Tag, options)).AddTo(this);

        foreach (var button in View.CloseButtonList.Prepend(View.CloseButton).OfType<Button>())
            button.Clicked.Subscribe(_ => OnClickClose()).AddTo(this);

        Init();
        SoundManager.InstallButtonTabSound(this);
    }

    /// <param name="disappear">Lets the view play its way out first.</param>
    public override void ClosePopup(bool disappear = true)
    {
        if (!disappear)
        {
            CPopupModel.Current.Close(m_Tag);
            return;
        }

        View.OnDisappearAsObservable().Subscribe(_ => CPopupModel.Current.Close(m_Tag)).AddTo(this);
        View.Disappear();
    }

    public void OnClickClose() => ClosePopup();

    protected virtual void OnTopPopupTag(PopupTag tag, PopupOptions options)
    {
        if (this == null)
            return;

        if (options == PopupOptions.Single)
            View.SetActive(tag == m_Tag);
        else
            View.InnerBlockLayer = tag != m_Tag;

        if (tag != m_Tag)
            return;

        View.SetAsLastSibling();
        View.Appear(force: false);
    }

    // What was subscribed before the first opening, in OnCreated, lasts as long as the popup.
    private void EndLastOpening()
    {
        _lasting ??= [.. Disposables];

        foreach (var subscription in Disposables.Except(_lasting).ToList())
            Disposables.Remove(subscription);
    }
}

/// <summary>A presenter of a part of the screen, whose buttons tap.</summary>
public class CComponentPresenter<T> : Presenter<T>
    where T : class
{
    protected override void OnEnabled() => SoundManager.InstallButtonTabSound(this);
}
