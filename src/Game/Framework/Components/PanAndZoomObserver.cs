namespace Kav.Framework.Components;

/// <summary>Turns drags and the wheel into steps for a map's camera. A gesture that begins on the UI belongs to the UI.</summary>
public sealed class PanAndZoomObserver : Component
{
    /// <summary>How far two fingers would have moved apart for one notch of the wheel.</summary>
    private const float PinchPerNotch = 60;

    private readonly Subject<Vector2> m_OnSwipeStream = new();
    private readonly Subject<float> m_OnPinchStream = new();
    private bool _swiping;
    private Vector2 _last;

    public bool IsAllowActive => !UiEvents.Current.IsPointerOverUi;

    /// <summary>Against the pointer's way, so that moving the camera by it drags the map along.</summary>
    public Observable<Vector2> OnSwipeAsObservable() => m_OnSwipeStream;

    /// <summary>Positive to zoom in.</summary>
    public Observable<float> OnPinchAsObservable() => m_OnPinchStream;

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (input.WasPressed())
            (_swiping, _last) = (IsAllowActive, input.Pointer);

        if (_swiping &= input.IsHeld())
            Sample(input.Pointer);

        if (input.Wheel != 0 && IsAllowActive)
            m_OnPinchStream.OnNext(input.Wheel * PinchPerNotch);
    }

    protected override void OnDisabled() => _swiping = false;

    // Every frame and all of the way: a map that slips under a mouse feels broken.
    private void Sample(Vector2 pointer)
    {
        if (pointer != _last)
            m_OnSwipeStream.OnNext(_last - pointer);

        _last = pointer;
    }
}
