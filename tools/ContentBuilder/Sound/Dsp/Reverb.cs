/*
 * Sends each sample through a high-pass and a short wait, then the blurs, then into eight lines
 * whose faded outputs are mixed and fed back. Left enters and leaves by the even lines, right by
 * the odd ones. Lines, filters and heads keep their contents between calls of Run, so a tail
 * carries over into the next call; that lets a loop be warmed up, but unrelated sounds need an
 * instance each.
 */
namespace ContentBuilder.Sound.Dsp;

/// <summary>
/// A room made of eight delay lines that feed one another. Four short all-pass links per side first blur
/// the input, so that no single echo can be heard. Gives only the room's answer, not the sound itself.
/// </summary>
public sealed class Reverb : IEffect
{
    private const int Lines = 8;
    private const int WanderStep = 32;
    private static readonly float[] LineMs = [31.7f, 37.1f, 41.3f, 47.9f, 53.3f, 61.9f, 67.3f, 73.1f];
    private static readonly float[] BlurMs = [4.77f, 3.59f, 9.31f, 12.73f];

    private readonly float[][] _lines = new float[Lines][];
    private readonly int[] _heads = new int[Lines];
    private readonly float[] _gains = new float[Lines], _dark = new float[Lines], _read = new float[Lines];
    private readonly Blur[] _blurLeft, _blurRight;
    private readonly SlowWave _wander;
    private readonly float[] _before;
    private readonly float _damping;
    private Filter _thinLeft, _thinRight;
    private int _beforeHead;

    /// <param name="seconds">Time until the room is silent (60 dB).</param>
    /// <param name="brightness">0 is a room full of curtains, 1 one of stone.</param>
    public Reverb(float seconds, float brightness = 0.5f, int loopLength = 0)
    {
        // Longer reverbs get a larger room: 2 s gives 0.99, and from about 4.3 s it stays at 1.5.
        var size = Math.Clamp(0.55f + seconds * 0.22f, 0.4f, 1.5f);

        for (var i = 0; i < Lines; i++)
        {
            var delay = LineMs[i] * size / 1000;
            _lines[i] = new float[Tuning.ToSamples(delay) + 16];
            // Each pass loses its share of 60 dB: with 2 s, a 50 ms line gets 0.84, and 40 passes
            // make 0.001.
            _gains[i] = MathF.Pow(10, -3 * delay / seconds);
        }

        _blurLeft = [.. BlurMs.Select(ms => new Blur(ms * size))];
        // Slightly longer than on the left, so that equal input still comes out different on each
        // side.
        _blurRight = [.. BlurMs.Select(ms => new Blur(ms * size * 1.083f))];
        // Left and right lie in turn in one array, hence the factor 2 and the head that moves by
        // two.
        _before = new float[2 * Tuning.ToSamples(Math.Min(0.012 + seconds * 0.006, 0.03))];
        _wander = new SlowWave(0.43f, loopLength);
        _damping = 0.62f - 0.5f * brightness;
    }

    public void Run(Span<float> left, Span<float> right, int position)
    {
        _thinLeft.Tune(210, 0.6f);
        _thinRight.Tune(210, 0.6f);
        var shift = 0f;

        for (var i = 0; i < left.Length; i++)
        {
            var inLeft = _before[_beforeHead];
            var inRight = _before[_beforeHead + 1];
            _before[_beforeHead] = _thinLeft.Run(left[i], FilterKind.High) + Tuning.Floor;
            _before[_beforeHead + 1] = _thinRight.Run(right[i], FilterKind.High) + Tuning.Floor;
            _beforeHead = _beforeHead + 2 == _before.Length ? 0 : _beforeHead + 2;

            foreach (var blur in _blurLeft)
                inLeft = blur.Run(inLeft);

            foreach (var blur in _blurRight)
                inRight = blur.Run(inRight);

            var sum = 0f;

            // Swings between 0.5 and 9.5 samples, and is renewed only every 32 samples to save
            // sines. It is set at i = 0 and never becomes 0, which ReadLine takes to mean a steady
            // line.
            if (i % WanderStep == 0)
                shift = 5 + 4.5f * _wander.At(position + i);

            for (var n = 0; n < Lines; n++)
            {
                var value = ReadLine(n, n < 2 ? shift : 0);
                // A low-pass inside the feedback, so highs die sooner with each round.
                _dark[n] += (value - _dark[n]) * (1 - _damping);
                _read[n] = _dark[n] * _gains[n];
                sum += _read[n];
            }

            // Each line receives all others: a mirror turn that neither adds nor loses energy.
            sum *= 2f / Lines;

            // Writing waits for a second loop because the sum needs all eight reads. A lone 1 in
            // one line returns as 0.75 there and -0.25 in the other seven, whose squares again add
            // up to 1.
            for (var n = 0; n < Lines; n++)
            {
                var line = _lines[n];
                line[_heads[n]] = _read[n] - sum + (n % 2 == 0 ? inLeft : inRight);

                if (++_heads[n] == line.Length)
                    _heads[n] = 0;
            }

            left[i] = (_read[0] - _read[2] + _read[4] - _read[6]) * 0.55f;
            right[i] = (_read[1] - _read[3] + _read[5] - _read[7]) * 0.55f;
        }
    }

    private float ReadLine(int n, float shift)
    {
        var line = _lines[n];

        // The head marks the oldest sample, the next to be overwritten; a shift reads a little
        // newer, which shortens the delay.
        if (shift == 0)
            return line[_heads[n]];

        var whole = (int)shift;
        var part = shift - whole;
        var one = Wrap(_heads[n] + whole, line.Length);
        var two = Wrap(one + 1, line.Length);
        return line[one] * (1 - part) + line[two] * part;
    }

    private static int Wrap(int place, int length) => place < length ? place : place - length;

    /// <summary>
    /// An all-pass link: a single 1 comes out as 0.6 at once, then 0.64 after the delay, then ever
    /// weaker with changing sign.
    /// </summary>
    private sealed class Blur(float ms)
    {
        private readonly float[] _line = new float[Math.Max(1, Tuning.ToSamples(ms / 1000))];
        private int _head;

        public float Run(float input)
        {
            var old = _line[_head];
            var now = input - 0.6f * old;
            _line[_head] = now;

            if (++_head == _line.Length)
                _head = 0;

            return old + 0.6f * now;
        }
    }
}
