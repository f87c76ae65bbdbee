namespace ContentBuilder.Sound.Dsp;

/// <summary>Changes sound in place. The position lets slow movements fit a loop exactly.</summary>
public interface IEffect
{
    void Run(Span<float> left, Span<float> right, int position);
}

/// <summary>Runs effects over whole clips.</summary>
public static class EffectExtensions
{
    private const double WarmUpSeconds = 9;

    /// <summary>
    /// A loop is heard as if it had been playing for ever: the effect first hears the end of the loop,
    /// so that echoes of the last bar already hang in the air of the first.
    /// </summary>
    public static void Apply(this Clip clip, IEffect effect, bool loops)
    {
        if (loops)
        {
            var from = Math.Max(0, clip.Length - Tuning.ToSamples(WarmUpSeconds));
            effect.Run(clip.Left.AsSpan(from).ToArray(), clip.Right.AsSpan(from).ToArray(), from);
        }

        effect.Run(clip.Left, clip.Right, 0);
    }
}

/// <summary>A slow wave that comes round a whole number of times in a loop.</summary>
public readonly struct SlowWave(float hertz, int loopLength)
{
    private readonly double _advance = loopLength > 0
        ? Math.Max(1, Math.Round(hertz * loopLength / Tuning.Rate)) / loopLength
        : hertz / Tuning.Rate;

    public float At(int position, float offset = 0)
    {
        var phase = position * _advance + offset;
        return MathF.Sin((float)((phase - Math.Floor(phase)) * 2 * Math.PI));
    }
}

/// <summary>Cuts what a part does not need below and above.</summary>
public sealed class Band(float low, float high) : IEffect
{
    private Filter _lowLeft, _lowRight, _highLeft, _highRight;

    public void Run(Span<float> left, Span<float> right, int position)
    {
        _lowLeft.Tune(low, 0.707f);
        _lowRight.Tune(low, 0.707f);
        _highLeft.Tune(high, 0.707f);
        _highRight.Tune(high, 0.707f);

        for (var i = 0; i < left.Length; i++)
        {
            if (low > 0)
            {
                left[i] = _lowLeft.Run(left[i], FilterKind.High);
                right[i] = _lowRight.Run(right[i], FilterKind.High);
            }

            if (high > 0)
            {
                left[i] = _highLeft.Run(left[i], FilterKind.Low);
                right[i] = _highRight.Run(right[i], FilterKind.Low);
            }
        }
    }
}

/// <summary>Lifts or lowers a region by some decibels.</summary>
public sealed class Bell(float hertz, float decibel, float width = 0.9f) : IEffect
{
    private Filter _one, _two;

    public void Run(Span<float> left, Span<float> right, int position)
    {
        _one.Tune(hertz, width);
        _two.Tune(hertz, width);
        var change = Tuning.ToGain(decibel) - 1;

        for (var i = 0; i < left.Length; i++)
        {
            left[i] += change * _one.Run(left[i], FilterKind.Band);
            right[i] += change * _two.Run(right[i], FilterKind.Band);
        }
    }
}

/// <summary>Lifts or lowers everything above a frequency.</summary>
public sealed class Air(float hertz, float decibel) : IEffect
{
    private Filter _one, _two;

    public void Run(Span<float> left, Span<float> right, int position)
    {
        _one.Tune(hertz, 0.5f);
        _two.Tune(hertz, 0.5f);
        var change = Tuning.ToGain(decibel) - 1;

        for (var i = 0; i < left.Length; i++)
        {
            left[i] += change * _one.Run(left[i], FilterKind.High);
            right[i] += change * _two.Run(right[i], FilterKind.High);
        }
    }
}

/// <summary>Narrows what lies below a frequency to the middle, where bass belongs.</summary>
public sealed class MonoBass(float hertz) : IEffect
{
    private Filter _side;

    public void Run(Span<float> left, Span<float> right, int position)
    {
        _side.Tune(hertz, 0.707f);

        for (var i = 0; i < left.Length; i++)
        {
            var middle = (left[i] + right[i]) / 2;
            var difference = _side.Run((left[i] - right[i]) / 2, FilterKind.High);
            left[i] = middle + difference;
            right[i] = middle - difference;
        }
    }
}

/// <summary>Adds two wandering copies, which makes a thin sound wide and alive.</summary>
public sealed class Chorus(float amount, int loopLength) : IEffect
{
    private const int Size = 4096;
    private readonly float[] _left = new float[Size], _right = new float[Size];
    private readonly SlowWave _slow = new(0.31f, loopLength), _slower = new(0.23f, loopLength);
    private int _head;

    public void Run(Span<float> l, Span<float> r, int position)
    {
        for (var i = 0; i < l.Length; i++)
        {
            _head = (_head + 1) & (Size - 1);
            _left[_head] = l[i];
            _right[_head] = r[i];
            var one = Read(_left, 620 + 190 * _slow.At(position + i));
            var two = Read(_right, 700 + 210 * _slower.At(position + i, 0.25f));
            l[i] = l[i] * (1 - amount * 0.3f) + (one * 0.8f + two * 0.2f) * amount;
            r[i] = r[i] * (1 - amount * 0.3f) + (two * 0.8f - one * 0.2f) * amount;
        }
    }

    private float Read(float[] line, float delay)
    {
        var whole = (int)delay;
        var part = delay - whole;
        return line[(_head - whole) & (Size - 1)] * (1 - part) + line[(_head - whole - 1) & (Size - 1)] * part;
    }
}

/// <summary>Repeats that wander from side to side and grow darker.</summary>
public sealed class Echo(float seconds, float amount, float feedback = 0.42f) : IEffect
{
    private readonly float[] _left = new float[Tuning.ToSamples(seconds)], _right = new float[Tuning.ToSamples(seconds)];
    private Filter _darkLeft, _darkRight, _thinLeft, _thinRight;
    private int _head;

    public void Run(Span<float> l, Span<float> r, int position)
    {
        _darkLeft.Tune(3200, 0.6f);
        _darkRight.Tune(3200, 0.6f);
        _thinLeft.Tune(260, 0.6f);
        _thinRight.Tune(260, 0.6f);

        for (var i = 0; i < l.Length; i++)
        {
            var (fromLeft, fromRight) = (_left[_head], _right[_head]);
            var input = (l[i] + r[i]) / 2;
            _left[_head] = _thinLeft.Run(_darkLeft.Run(input + fromRight * feedback, FilterKind.Low), FilterKind.High);
            _right[_head] = _thinRight.Run(_darkRight.Run(fromLeft * 0.9f, FilterKind.Low), FilterKind.High);

            if (++_head == _left.Length)
                _head = 0;

            l[i] += fromLeft * amount;
            r[i] += fromRight * amount;
        }
    }
}

/// <summary>Keeps peaks under a ceiling: looks 2 ms ahead, steps back softly and returns slowly.</summary>
public sealed class Limiter(float ceiling) : IEffect
{
    private const int Ahead = 88;
    private readonly float[] _left = new float[Ahead], _right = new float[Ahead], _wanted = new float[Ahead];
    private readonly float _release = MathF.Exp(-1 / (0.09f * Tuning.Rate));
    private float _gain = 1;
    private int _sinceLastPeak;
    private int _head;

    public void Run(Span<float> l, Span<float> r, int position)
    {
        for (var i = 0; i < l.Length + Ahead; i++)
        {
            var (inLeft, inRight) = i < l.Length ? (l[i], r[i]) : (0f, 0f);
            var (outLeft, outRight) = (_left[_head], _right[_head]);
            _left[_head] = inLeft;
            _right[_head] = inRight;
            var wanted = _wanted[_head] = Math.Min(1, ceiling / Math.Max(Math.Max(Math.Abs(inLeft), Math.Abs(inRight)), 1e-9f));

            if (++_head == Ahead)
                _head = 0;

            _sinceLastPeak = wanted < 1 ? 0 : _sinceLastPeak + 1;
            var lowest = _sinceLastPeak < Ahead ? _wanted.Min() : 1;
            _gain = lowest < _gain ? _gain + (lowest - _gain) * 0.08f : lowest - (lowest - _gain) * _release;

            if (i < Ahead)
                continue;

            l[i - Ahead] = Math.Clamp(outLeft * _gain, -ceiling, ceiling);
            r[i - Ahead] = Math.Clamp(outRight * _gain, -ceiling, ceiling);
        }
    }
}
