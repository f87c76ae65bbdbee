namespace Kav.Ui.Hud;

/// <summary>The tab of the lab that the guide button explains.</summary>
public enum ContentSubType
{
    LAB_RENEGADES,
    LAB_SOULS,
    None,
}

/// <summary>What a screen wants the main HUD to show.</summary>
public sealed class Data_PanelMainHud : ISetData;

/// <summary>The bar over most screens: the way back, the title and the player's resources.</summary>
public sealed class Panel_MainHud : UiBase
{
    public void SetTitle(string title, Action? acBack = null)
    {
    }

    public void SetSubType(ContentSubType hudSubType)
    {
    }

    public void ClearOptionStack()
    {
    }

    public void OnActionBackHUD() => UiManager.Instance.OnBackPanel();
}
