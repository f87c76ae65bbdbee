namespace Kav.Ui.Framework;

/// <summary>The root of a popup that is opened by its tag.</summary>
public class CPopupView : View
{
    public CConstants.PopupTag m_PopupTag;
}
