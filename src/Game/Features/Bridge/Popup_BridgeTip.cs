namespace Kav.Features.Bridge;

/// <summary>Advice on putting a squad together.</summary>
public sealed class Popup_BridgeTip : UiPopup
{
    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Button btn_Confirm = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = btn_Confirm.Action = Close;
    }
}

public sealed class Data_PopupBridgeTip : ISetData;
