using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CPopupModel
{
    public Observable<PopupTag> OnOpenPopupAsObservable() => m_OnOpenPopup;

    public Observable<PopupTag> OnClosePopupAsObservable() => m_OnClosePopup;

    public Observable<PopupTag> OnHidePopupAsObservable() => m_OnHidePopup;

    public void PopFromOpenTagStack() => RemoveFromStack(m_OpenTagStack.LastOrDefault().Tag);

    /// <summary>Logs the open popups, the topmost first.</summary>
    public void PrintLogOpenTagStack(bool isOpen)
    {
        var tags = string.Join(", ", m_OpenTagStack.AsEnumerable().Reverse());

        if (tags.Length > 0)
            CLogger.Log($"Popup {(isOpen ? "Open" : "Close")} = [{tags}]");
    }

    public void SetLoadingLayer(bool show)
    {
        if (m_LoadingLayer == null)
            m_LoadingLayer = Template.Instantiate("OldCommon/Prefabs/UI_LoadingLayer", GetUIHUD());

        m_LoadingLayer.SetActive(show);
        m_LoadingLayer.SetAsLastSibling();
    }

    private SceneObject? m_LoadingLayer;
}
