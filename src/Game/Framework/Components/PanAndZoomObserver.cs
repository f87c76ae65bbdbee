namespace Kav.Framework.Components;

/// <summary>Turns drags and the wheel into steps for a map's camera. A gesture that begins on the UI belongs to the UI.</summary>
public sealed class PanAndZoomObserver : Component
{
    private const int SamplesPerStep = 3;

    /// <summary>How far two fingers would have moved apart for one notch of the wheel.</summary>
    private const float PinchPerNotch = 60;

    private readonly Subject<Vector2> m_OnSwipeStream = new();
    private readonly Subject<float> m_OnPinchStream = new();
    private bool _swiping;
    private int _samples;
    private Vector2 _stepStart;

    public bool IsAllowActive => !UiEvents.Current.IsPointerOverUi;

    /// <summary>Against the pointer's way, so that moving the camera by it drags the map along.</summary>
    public Observable<Vector2> OnSwipeAsObservable() => m_OnSwipeStream;

    /// <summary>Positive to zoom in.</summary>
    public Observable<float> OnPinchAsObservable() => m_OnPinchStream;

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (input.WasPressed())
            (_swiping, _samples) = (IsAllowActive, 0);

        if (_swiping &= input.IsHeld())
            Sample(input.Pointer);

        if (input.Wheel != 0 && IsAllowActive)
            m_OnPinchStream.OnNext(input.Wheel * PinchPerNotch);
    }

    protected override void OnDisabled() => _swiping = false;

    private void Sample(Vector2 pointer)
    {
        if (_samples++ % SamplesPerStep == 0)
            _stepStart = pointer;
        else if (_samples % SamplesPerStep == 0)
            m_OnSwipeStream.OnNext(_stepStart - pointer);
    }
}
