namespace Kav.Framework.Components;

/// <summary>Rolls a scroll view from its top to its end, like credits. It waits while the player holds it.</summary>
public sealed class AutoScrolling : Component, IPressHandler
{
    private const double NearEnough = 0.00001;

    /// <summary>Canvas units of content a second.</summary>
    public float Speed = 100;

    /// <summary>Pause before the roll begins, in seconds.</summary>
    public float StartWithDelay = 1;

    /// <summary>Whether a fling that is faster than <see cref="Speed"/> is left to run out.</summary>
    public bool Inertia;

    public ScrollView? scrollRect;

    private bool pause;
    private float waitTime;
    private Action? result;

    /// <summary>Starts from the top.</summary>
    /// <param name="result">Called once, at the end.</param>
    public void Init(Action? result)
    {
        if (scrollRect == null)
            scrollRect = Object.InChildren<ScrollView>();

        if (scrollRect != null)
            scrollRect.VerticalPosition = 1;

        (this.result, waitTime) = (result, StartWithDelay);
    }

    public void OnPointerDown(PointerEvent pointer) => pause = true;

    public void OnPointerUp(PointerEvent pointer) => pause = false;

    // What is hidden hears of no release.
    protected override void OnDisabled() => pause = false;

    protected override void OnUpdate()
    {
        if (waitTime > 0)
        {
            waitTime -= Time.Delta;
            return;
        }

        // A press ends as soon as it turns into a drag, but the finger is still down.
        if (pause || scrollRect is not { IsActiveAndEnabled: true, Vertical: true, Dragging.CurrentValue: false } view)
            return;

        if (view.Range <= 0 || view.VerticalPosition <= NearEnough)
        {
            var ended = result;
            result = null;
            ended?.Invoke();
        }
        else if (!Inertia || view.Velocity.Y <= Speed)
        {
            view.VerticalPosition = Math.Clamp(view.VerticalPosition - Time.Delta * Speed / view.Content.Height, 0, 1);
        }
    }
}
