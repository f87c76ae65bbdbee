namespace Kav.Ui.Hud;

/// <summary>What a screen wants the scanner's HUD to show.</summary>
public sealed class Data_PanelScanHud : ISetData
{
    /// <summary>A back button and the title stand where the profile would.</summary>
    public bool isBack;

    /// <summary>Narrows the mineral counter, so that six counters fit.</summary>
    public bool isScan;

    public bool isOnlyTitle;
    public string title = "";
    public List<HUD_RESOURCE_TYPE> resources = [];
    public bool isOption;
    public bool isHome;
    public Action? actBack;

    public Data_PanelScanHud Clone()
    {
        var copy = (Data_PanelScanHud)MemberwiseClone();
        copy.resources = [.. resources];
        return copy;
    }
}
