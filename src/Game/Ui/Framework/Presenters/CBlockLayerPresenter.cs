namespace Kav.Ui.Framework;

/// <summary>What the presenter of the dark layer needs of it.</summary>
public interface IBlockLayerView : IBasePopupView
{
    Button? CloseButton { get; }
}

/// <summary>The dark layer behind tagged popups.</summary>
public sealed class CBlockLayerView : CPopupView, IBlockLayerView;

/// <summary>Keeps the dark layer behind the top popup, and closes that when the layer is tapped, if its opener wanted so.</summary>
public sealed class CBlockLayerPresenter : Presenter<IBlockLayerView>
{
    public bool ForceInactive { get; set; }

    /// <summary>Whether a tap on the layer closes the popup. If not, it only keeps touches from what lies behind.</summary>
    public bool CloseButtonActive { get => View.CloseButton is { Interactable: true }; set => View.CloseButton?.Interactable = value; }

    public void Setup()
    {
        View.CloseButton?.Clicked.Subscribe(_ => OnClickClose()).AddTo(this);
        View.OnDisappearAsObservable().Subscribe(_ => ClosePopup(disappear: false)).AddTo(this);

        CPopupModel.Current.TopPopupTagAsObservable().Subscribe(_ =>
        {
            View.SetAsLastSibling();
            View.SetActive(CPopupModel.Current.IsBlockLayerDue && !ForceInactive);
        }).AddTo(this);
    }

    public void ClosePopup(bool disappear)
    {
        if (disappear)
            View.Disappear();
        else
            CPopupModel.Current.Close(CPopupModel.Current.GetCurrentOpenedPopup().Tag);
    }

    public void OnClickClose() => ClosePopup(disappear: true);
}
