namespace Kav.Ui.Framework;

// Short words that go away by themselves.
public sealed partial class UiManager
{
    public const float ToastSeconds = 3;

    private readonly Dictionary<string, Popup_ToastMessage> toastMessages = [];

    public void ToastMessage(string message, float duration = ToastSeconds)
    {
        var layer = dicCanvas[CanvasType.Popup];
        var earlier = layer.AllInChildren<Popup_ToastMessage>();
        var toast = toastMessages[message] = Make<Popup_ToastMessage>(Popup_ToastMessage.Key, layer);

        toast.SetData(message, duration);
        toast.OnShow(fadeDuration);
        earlier.ForEach(other => other.MakeRoom(toast.Height));
        UnregisterLater().Forget();

        async Task UnregisterLater()
        {
            await this.DelaySeconds(duration, Clock.Unscaled);

            if (ReferenceEquals(toastMessages.GetValueOrDefault(message), toast))
                toastMessages.Remove(message);
        }
    }

    /// <summary>Does nothing while a toast with these words is showing.</summary>
    public void ToastMessageOnceInDuration(string message, float duration = ToastSeconds)
    {
        if (!toastMessages.ContainsKey(message))
            ToastMessage(message, duration);
    }

    public void RemoveToastMessage(string message)
    {
        if (toastMessages.Remove(message, out var toast))
            toast.Object.Destroy();
    }

    public void ClearAllToastMessages() => toastMessages.Keys.ToList().ForEach(RemoveToastMessage);
}
