using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

// The HUDs are no panels: a change of scene leaves them standing.
public sealed partial class UiManager
{
    private const string MainHudKey = "panel_mainhud";
    private const string ScanHudKey = "panel_scanhud";

    private Panel_MainHud? mainHUD;
    private Panel_ScanHud? scanHUD;
    private UiBase? battleHUD;

    public UiBase? BattleHUD => battleHUD != null ? battleHUD : null;

    public Panel_ScanHud? ScanHUD => GetScanHud();

    public Panel_MainHud? GetMainHud() => mainHUD != null ? mainHUD : null;

    public Panel_ScanHud? GetScanHud() => scanHUD != null ? scanHUD : null;

    public void SetHUD(Data_PanelMainHud option) => FrontHud(ref mainHUD, MainHudKey).OnShow(0, null, option);

    public async Task SetHUDAsync(Data_PanelMainHud option)
    {
        await Fetch(MainHudKey);
        SetHUD(option);
    }

    public void SetHudTitle(string title, Action? actBack = null) => FrontHud(ref mainHUD, MainHudKey).SetTitle(title, actBack);

    public void SetHudSubType(ContentSubType hudSubType) => FrontHud(ref mainHUD, MainHudKey).SetSubType(hudSubType);

    public void ActionBackHUD() => FrontHud(ref mainHUD, MainHudKey).OnActionBackHUD();

    public void ClearHudOptionStack() => GetMainHud()?.ClearOptionStack();

    public void ShowMainHUD() => GetMainHud()?.OnShow();

    public void HideMainHUD() => GetMainHud()?.OnHide();

    public void SetScanHUD(Data_PanelScanHud option) => FrontHud(ref scanHUD, ScanHudKey).OnShow(0, null, option);

    public async Task SetScanHUDAsync(Data_PanelScanHud option)
    {
        await Fetch(ScanHudKey);
        SetScanHUD(option);
    }

    /// <summary>Destroys it; the next request makes a new one.</summary>
    public void HideScanHUD() => GetScanHud()?.OnHide(0, hud => hud.Object.Destroy());

    public void SetBattleHUD(UiBase hud)
    {
        OnPushPanel();
        battleHUD = hud;
    }

    private THud FrontHud<THud>(ref THud? hud, string key)
        where THud : UiBase
    {
        if (!Alive.Is(hud))
            hud = Make<THud>(key, dicCanvas[CanvasType.Hud]);

        hud.Object.SetAsLastSibling();
        return hud;
    }
}
