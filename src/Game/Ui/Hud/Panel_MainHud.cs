namespace Kav.Ui.Hud;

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
