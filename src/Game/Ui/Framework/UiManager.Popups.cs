namespace Kav.Ui.Framework;

// An ordinary popup is destroyed when it closes. A system popup is kept for the next time, and outlasts scenes.
public sealed partial class UiManager
{
    private readonly ViewRegistry<UiPopup> popupList = new();
    private readonly ViewRegistry<UiPopup> systemPopupList = new();
    private readonly List<UiPopup> systemOpenedList = [];

    public bool HasOpenPopups => TopPopup != null;

    /// <summary>The popup that the player has to deal with first, if any is open.</summary>
    public UiPopup? TopPopup => FrontDialog ?? popupList.Last;

    private UiPopup? TopSystemPopup => systemOpenedList.FindLast(popup => popup != null);

    // A dialog that an ordinary popup has covered waits its turn.
    private UiPopup? FrontDialog => TopSystemPopup is { } dialog && !IsBelowPopup(dialog.Object) ? dialog : null;

    public UiPopup? GetPopup(string key) => popupList[key];

    public TPopup? GetPopup<TPopup>()
        where TPopup : UiPopup => popupList[typeof(TPopup).Name] as TPopup;

    public UiPopup LoadPopup(string key, CanvasType canvasType = CanvasType.Popup) =>
        popupList.FrontOrAdd(key, () => Make<UiPopup>(key, dicCanvas[canvasType]));

    public UiPopup OpenPopup(string key, CanvasType canvasType = CanvasType.Popup) => ShowPopup(key, canvasType, fadeDuration, null);

    /// <summary>Opens the popup whose key is the name of its class, and fills it.</summary>
    public TPopup OpenPopup<TPopup>(ISetData? data = null)
        where TPopup : UiPopup => (TPopup)ShowPopup(typeof(TPopup).Name, CanvasType.Popup, fadeDuration, data);

    public UiPopup OpenPopupWithoutFade(string key, CanvasType canvasType = CanvasType.Popup) => ShowPopup(key, canvasType, 0, null);

    /// <summary>Destroys it at once.</summary>
    public void ClosePopup(UiPopup popup) => popupList.Destroy(popupList.KeyOf(popup));

    /// <inheritdoc cref="ClosePopup(UiPopup)"/>
    public void ClosePopup(string key) => popupList.Destroy(key);

    /// <summary>Fades a popup out and destroys it. The popup counts as closed at once.</summary>
    public void ClosePopupWithFade(UiPopup popup)
    {
        if (popupList.Remove(popup))
            DestroyAfter(popup, () => popup.OnHideAsync(fadeDuration)).Forget();
    }

    public void CloseAllPopup() => popupList.DestroyAll();

    private void CloseRemarks() => popupList.All.Values.Where(popup => popup.IsRemark).ToList().ForEach(ClosePopupWithFade);

    public UiPopup? GetSystemPopup(string key) => systemPopupList[key];

    public bool HasOpenedSystemPopup(string key) => systemPopupList[key] is { } popup && systemOpenedList.Contains(popup);

    public UiPopup LoadSystemPopup(string key, CanvasType canvasType = CanvasType.Popup) =>
        systemPopupList.FrontOrAdd(key, () => Make<UiPopup>(key, dicCanvas[canvasType]));

    public UiPopup OpenSystemPopup(string key)
    {
        var popup = LoadSystemPopup(key.ToLowerInvariant());

        popup.actClose = HideSystemPopup;
        MarkOpen(popup);
        popup.OnShow(fadeDuration);
        return popup;
    }

    /// <summary>Takes it off the list of open ones; the hiding is the popup's own business.</summary>
    public void HideSystemPopup(UiPopup popup) => systemOpenedList.Remove(popup);

    /// <summary>Questions that are open or still waiting for their turn are answered with no.</summary>
    public void CloseAllSystemPopup()
    {
        _dismissals++;
        systemPopupList.DestroyAll();
        systemOpenedList.Clear();
    }

    private static async Task DestroyAfter(UiPopup popup, Func<Task> hide)
    {
        try
        {
            await hide();
        }
        finally
        {
            popup.Object.Destroy();
        }
    }

    private UiPopup ShowPopup(string key, CanvasType canvasType, float duration, ISetData? data)
    {
        var popup = LoadPopup(key.ToLowerInvariant(), canvasType);

        popup.actClose = ClosePopup;

        try
        {
            popup.OnShow(duration, null, data);
            return popup;
        }
        catch
        {
            // Left as it is, it would be unseen and still take every touch.
            ClosePopup(popup);
            throw;
        }
    }

    // A dialog that is filled anew while it is open hides only once, so it is listed only once.
    private void MarkOpen(UiPopup popup)
    {
        systemOpenedList.Remove(popup);
        systemOpenedList.Add(popup);
    }
}
