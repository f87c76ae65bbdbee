namespace Kav.Features.Classic.Scanner;

/// <summary>The view of a panel that has no widgets for its presenter.</summary>
public interface IScanBelowView;

/// <summary>The root of the scanner's tagged panel.</summary>
public sealed class CScanBelowView : CBelowHudPanelView, IScanBelowView;

/// <summary>A tagged panel for the scanner's scene, over which that scene's HUD stays up.</summary>
public sealed class CScanBelowPresenter : CBelowHudPanelPresenter<IScanBelowView>
{
    protected override void Init() => m_ActiveCustomHud = true;
}
