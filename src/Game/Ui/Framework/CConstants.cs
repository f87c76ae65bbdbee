namespace Kav.Ui.Framework;

/// <summary>The numbers that screens share.</summary>
public static partial class CConstants
{
    public enum CanvasSortOrder
    {
        NONE = 0,
        HUD = 100,
        UI = 200,
        GUIDE = 300,
        TRANSITION = 400,
    }

    public enum PopupTag
    {
        None = 0,
        YesNo = 100,
    }

    public enum BelowHudPanelTag
    {
        None = 0,
    }
}
