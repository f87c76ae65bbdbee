namespace Kav.Features.Scanner.Widgets;

/// <summary>A tagged panel that keeps the scene's own HUD on while it is open.</summary>
public sealed class CScanBelowPresenter : CBelowHudPanelPresenter<CBelowHudPanelView>
{
    protected override void Init() => m_ActiveCustomHud = true;
}
