namespace Kav.Ui.Hud;

/// <summary>What a screen wants the scanner's HUD to show.</summary>
public sealed class Data_PanelScanHud : ISetData;

/// <summary>The bar over the scanner's screens.</summary>
public sealed class Panel_ScanHud : UiBase
{
    public void OnActionBackHUD()
    {
        UiManager.Instance.OnBackPanel();
        UiManager.Instance.HideScanHUD();
    }
}
