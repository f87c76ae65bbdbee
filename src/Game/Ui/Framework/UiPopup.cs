namespace Kav.Ui.Framework;

/// <summary>A screen that lies over the others until it is closed.</summary>
public class UiPopup : MonoBase
{
    public virtual Task OnHideAsync()
    {
        Object.SetActive(false);
        return Task.CompletedTask;
    }
}
