namespace Kav.Ui.Framework;

/// <summary>Whether the player enters the scanner, or leaves it.</summary>
public sealed class Data_PanelScanLoading : ISetData
{
    public bool isConnecting;
}

/// <summary>The loading screen on the way into the scanner and out of it.</summary>
public sealed class Panel_ScanLoading : LoadingPanel
{
    public const string Key = "panel_scanloading";

    private UIToggle tgl_Down = null!;

    public override void SetData(ISetData data)
    {
        base.SetData(data);
        tgl_Down.IsOn = ((Data_PanelScanLoading)data).isConnecting;
    }
}
