using Kav.Assets;

namespace Kav.Ui.Framework;

/// <summary>Marks the record that a view is filled from.</summary>
public interface ISetData;

/// <summary>The root of a screen: it is filled from a record, fades in and out on unscaled time, and owns what it subscribes to.</summary>
public class UiBase : MonoBase, IAsyncOperationHandleContainer
{
    private CompositeDisposable? operationHandleContainer;
    private Tween? _fade;
    private int _changes;

    /// <summary>Whether it has been enabled before.</summary>
    public bool isInitialize { get; protected set; }

    public UiGroup canvas => field ??= Object.GetOrAdd<UiGroup>();

    /// <summary>From the start of a show to the start of a hide.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Whether the Enter key presses the screen's main button. Not where it has a meaning of its own.</summary>
    public virtual bool EnterPressesMain => true;

    public virtual void SetData(ISetData data)
    {
    }

    public virtual async Task SetDataAsync(ISetData data) => await this.NextFrame();

    /// <summary>Activates it, fills it if there is a record, and fades it in from nothing.</summary>
    public virtual void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        var change = Begin(shown: true);

        canvas.Alpha = 0;
        Object.SetActive(true);

        if (data is not null)
            SetData(data);

        // Filling it may have closed it.
        if (change != _changes)
            return;

        if (duration > 0)
        {
            Fade(1, duration).OnComplete(() => finished?.Invoke(this));
            return;
        }

        canvas.Alpha = 1;
        finished?.Invoke(this);
    }

    /// <summary>After a fade <paramref name="finished"/> still finds it active; without one, inactive already.</summary>
    public virtual void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        var change = Begin(shown: false);

        if (duration <= 0)
        {
            canvas.Alpha = 0;
            Object.SetActive(false);
            finished?.Invoke(this);
            return;
        }

        Fade(0, duration).OnComplete(() => EndHide(change, finished));
    }

    /// <summary>A show or hide that begins meanwhile ends the wait, and <paramref name="finished"/> is not called.</summary>
    public virtual async Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        var change = Begin(shown: false);

        if (duration <= 0 || !Object.ActiveSelf)
        {
            EndHide(change, finished);
            return;
        }

        await Fade(0, duration);

        if (change != _changes)
            return;

        Object.SetActive(false);
        finished?.Invoke(this);
    }

    public virtual void OnClose(float duration = 0, Action<UiBase>? finished = null) => OnHide(duration, finished);

    /// <summary>Whether it lies over a screen as a window, which the top bar's arrow closes as the back key does.</summary>
    public virtual bool IsWindow => false;

    /// <summary>The back key, while this is the current panel and no popup is open.</summary>
    public virtual void OnEscape() => UiManager.Instance.OnEscapeHUD();

    public void ReleaseAll() => operationHandleContainer?.Clear();

    void IAsyncOperationHandleContainer.Add(IDisposable handle) => (operationHandleContainer ??= []).Add(handle);

    protected override void OnEnabled() => isInitialize = true;

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        ReleaseAll();
    }

    // A view on its way out takes no more presses: a second tap would send its command twice.
    private int Begin(bool shown)
    {
        var change = ++_changes;

        (IsShown, canvas.Interactable) = (shown, shown);
        _fade?.Kill();
        return change;
    }

    // The callback may show it again.
    private void EndHide(int change, Action<UiBase>? finished)
    {
        finished?.Invoke(this);

        if (change == _changes)
            Object.SetActive(false);
    }

    private Tween Fade(float alpha, float seconds) =>
        _fade = this.Tween(canvas.Alpha, alpha, seconds, Clock.Unscaled, value => canvas.Alpha = value, Ease.Linear);
}

/// <summary>A view inside another, such as the body of a dialog.</summary>
public class UiPiece : UiBase
{
    public UiBase? parentPanel { get; set; }
}
