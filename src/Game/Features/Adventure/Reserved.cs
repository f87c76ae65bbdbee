namespace Kav.Features.Adventure;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CMinimapManager
{
    public void SetMinimapMaskButton() => m_MinimapMaskButton?.Action = () =>
    {
        var popup = CPopupModel.Current.Open<CMinimapPopupPresenter>(
            CConstants.PopupTag.BattleMinimap, blockLayerUse: false, config: new CMinimapPopupConfig());

        m_HideMinimap?.SetActive(false);
        popup?.ObserveExit().Subscribe(_ =>
        {
            m_HideMinimap?.SetActive(true);
            popup.ClosePopup();
        }).AddTo(popup);
    };
}

public sealed partial class CMinimapPosCtrl
{
    /// <summary>Brings one of the minimap's own objects to the middle of the frame.</summary>
    public void SetTransformCenter(SceneObject? target)
    {
        if (target == null)
            return;

        if (CSceneBase.UseNewUiSystem)
        {
            Object.LocalPosition = Object.Position - target.Position;
            return;
        }

        Object.LocalPosition = -target.LocalPosition * Object.LocalScale.X;
        RefinePosition();
    }
}

public sealed partial class Panel_MinimapSelect
{
    /// <summary>The stage that was picked, once, when the pin has arrived there.</summary>
    public Observable<int> ObserveSelection() => onSelection;
}
