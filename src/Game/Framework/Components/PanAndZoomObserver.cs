namespace Kav.Framework.Components;

/// <summary>Turns drags and the wheel into steps for a map's camera. A gesture that begins on the UI belongs to the UI.</summary>
public sealed class PanAndZoomObserver : Component
{
    private const int SamplesPerStep = 3;

    private readonly Subject<Vector2> m_OnSwipeStream = new();
    private readonly Subject<float> m_OnPinchStream = new();
    private bool _swiping;
    private int _samples;
    private Vector2 _first;

    public bool IsAllowActive => !UiEvents.Current.IsPointerOverUi;

    /// <summary>One step for every three frames of a drag, against the pointer's way. What it moves between two steps is lost.</summary>
    public Observable<Vector2> OnSwipeAsObservable() => m_OnSwipeStream;

    /// <summary>Positive to zoom in. The wheel stands in for two fingers, and each notch counts as 1.</summary>
    public Observable<float> OnPinchAsObservable() => m_OnPinchStream;

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (input.WasPressed())
            (_swiping, _samples) = (IsAllowActive, 0);

        if (_swiping &= input.IsHeld())
            Sample(input.Pointer);

        if (input.Wheel != 0 && IsAllowActive)
            m_OnPinchStream.OnNext(input.Wheel);
    }

    protected override void OnDisabled() => _swiping = false;

    private void Sample(Vector2 pointer)
    {
        if (_samples == 0)
            _first = pointer;

        _samples = (_samples + 1) % SamplesPerStep;

        if (_samples == 0)
            m_OnSwipeStream.OnNext(_first - pointer);
    }
}
