using System.Diagnostics;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>Gives up smooth edges, and then pixels, on a machine that cannot keep up. The UI always stays sharp.</summary>
internal sealed class Quality
{
    private const double SlowFrameSeconds = 1.0 / 28;
    private const int SlowFramesBorne = 8;
    private const double SlowSecondsBorne = 0.8;
    private const int LowLevel = 2;

    private static readonly float[] Scales = [1, 1, 0.8f, 0.65f];

    private int _level;
    private (int Frames, double Seconds) _slow;
    private long _lastFrame = long.MinValue;
    private long _lastTime;

    public bool Smooth => Level == 0;

    public float Scale => Scales[Level];

    /// <summary>Whether what lies far behind a fight may turn soft.</summary>
    public bool HasSoftDistance => Level < LowLevel;

    private int Level => StageLook.Current.Quality switch
    {
        QualityLevel.High => 0,
        QualityLevel.Low => Math.Max(_level, LowLevel),
        _ => _level,
    };

    public void CountFrame()
    {
        // A new fight is tried one level better: perhaps only another program had slowed down the last one.
        if (Time.Frame != _lastFrame + 1)
            _level = Math.Max(_level - 1, 0);

        // A script that looks at a frame now and then says nothing about the machine.
        var seconds = Time.Frame == _lastFrame + 1 ? Stopwatch.GetElapsedTime(_lastTime).TotalSeconds : 0;
        _slow = seconds > SlowFrameSeconds ? (_slow.Frames + 1, _slow.Seconds + seconds) : default;
        (_lastFrame, _lastTime) = (Time.Frame, Stopwatch.GetTimestamp());

        if (_slow is { Frames: >= SlowFramesBorne, Seconds: >= SlowSecondsBorne })
            (_level, _slow) = (Math.Min(_level + 1, Scales.Length - 1), default);
    }
}
