using Engine.Hosting;

namespace Engine.Ui;

/// <summary>
/// Tells a press that is meant for a control from one that was meant for what stood there before. Quick presses of one key, or on one
/// spot, are a run, and a run belongs to what it began on: a binding control that comes under it takes no press until the hand has paused.
/// </summary>
public sealed class PressRun
{
    /// <summary>The shortest pause, in seconds, after which a press counts as a new thought.</summary>
    public const double Pause = 0.45;

    /// <summary>How far, in canvas units, a hand that rests on one spot may drift.</summary>
    private const float Drift = 24;

    private readonly Run _keys = new();
    private readonly Run _clicks = new();
    private Vector2 _spot;

    public static PressRun Current => GameLoop.Current.Service<PressRun>();

    /// <summary>Tells that a window has gone, so that nobody can have looked at what lies behind it yet.</summary>
    public void Uncover()
    {
        _keys.Restart();
        _clicks.Restart();
    }

    /// <summary>Whether a click there is meant for the target; null for one that reaches nothing.</summary>
    public bool TakesClick(Vector2 place, SceneObject? target)
    {
        if (Vector2.Distance(_spot, place) > Drift)
            _clicks.End();

        _spot = place;

        if (!_clicks.Takes(target))
            return false;

        // A key right after a click goes on with its run: the player cannot have seen yet what the click has brought up.
        if (target != null)
            _keys.Follow(_clicks);

        return true;
    }

    /// <summary>Whether a stroke of a key that presses controls is meant for the target; null for one that reaches nothing.</summary>
    public bool TakesKey(SceneObject? target) => _keys.Takes(target);

    private sealed class Run
    {
        private SceneObject? _target;
        private string _words = "";
        private double _lastAt = double.NegativeInfinity;
        private double _offeredAt;

        public void Restart() => (_target, _lastAt) = (null, Time.Unscaled);

        public void Follow(Run other) =>
            (_target, _words, _lastAt, _offeredAt) = (other._target, other._words, other._lastAt, other._offeredAt);

        public void End() => (_target, _lastAt) = (null, double.NegativeInfinity);

        public bool Takes(SceneObject? target)
        {
            var now = Time.Unscaled;
            var goesOn = now - _lastAt < Pause;

            _lastAt = now;

            if (target == null)
            {
                // While its control rests, the run is still meant for it.
                if (!goesOn)
                    _target = null;
                else if (_target is { ActiveInHierarchy: true })
                    _offeredAt = now;

                return true;
            }

            var isBinding = target.Get<Control>() is { IsBinding: true };
            var words = isBinding ? WordsOf(target) : "";
            var isSame = target == _target && words == _words && now - _offeredAt < Pause;

            if (goesOn && !isSame && isBinding)
                return false;

            (_target, _words, _offeredAt) = (target, words, now);
            return true;
        }

        // Prices and counts change with every press, and the control still means the same.
        private static string WordsOf(SceneObject target) =>
            string.Concat(Sight.TextsOf(target).SelectMany(text => text).Where(letter => !char.IsDigit(letter) && letter is not (',' or '.')));
    }
}
