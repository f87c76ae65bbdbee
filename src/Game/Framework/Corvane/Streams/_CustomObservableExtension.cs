namespace Quillmarsh.Corvane;

/// <summary>Streams that count up to each new amount in place of jumping to it, and streams that can be blocked.</summary>
public static partial class _CustomObservableExtension
{
    /// <param name="shouldTweenPredicate">Asked at each new amount; false shows it at once.</param>
    public static Observable<(TweenStreamState State, long Value)> TweenToConstDuration(
        this Observable<long> source, float duration, Func<bool>? shouldTweenPredicate = null) =>
        duration > 0 ? Counted(source, _ => duration, shouldTweenPredicate) : throw new ArgumentException("duration should be more than 0");

    /// <param name="amount">Units a second.</param>
    public static Observable<(TweenStreamState State, long Value)> TweenToAmount(
        this Observable<long> source, long amount, Func<bool>? shouldTweenPredicate = null) =>
        amount >= 1
            ? Counted(source, way => way / amount, shouldTweenPredicate)
            : throw new ArgumentException("amount should be more than 0");

    public static Observable<(TweenStreamState State, int Value)> TweenToConstDuration(
        this Observable<int> source, float duration, Func<bool>? shouldTweenPredicate = null) =>
        Narrowed(source.Select(value => (long)value).TweenToConstDuration(duration, shouldTweenPredicate));

    public static Observable<(TweenStreamState State, int Value)> TweenToAmount(
        this Observable<int> source, long amount, Func<bool>? shouldTweenPredicate = null) =>
        Narrowed(source.Select(value => (long)value).TweenToAmount(amount, shouldTweenPredicate));

    private static Observable<(TweenStreamState, int)> Narrowed(Observable<(TweenStreamState State, long Value)> steps) =>
        steps.Select(step => (step.State, (int)step.Value));

    private static Observable<(TweenStreamState, long)> Counted(
        Observable<long> source, Func<float, float> secondsFor, Func<bool>? shouldTween) =>
        Observable.Create<(TweenStreamState, long)>(observer =>
        {
            var counter = new Counter(observer, secondsFor, shouldTween);

            return Disposable.Combine(counter.Life, source.Subscribe(counter.MoveTo, observer.OnErrorResume, observer.OnCompleted));
        });

    private sealed class Counter(Observer<(TweenStreamState, long)> observer, Func<float, float> secondsFor, Func<bool>? shouldTween)
    {
        private long? _shown;
        private Tween? _tween;

        public Lifetime Life { get; } = new();

        public void MoveTo(long target)
        {
            if (_shown is not { } from)
            {
                Show(TweenStreamState.Init, target);
                return;
            }

            Show(TweenStreamState.Begin, from);
            _tween?.Kill();

            var seconds = shouldTween?.Invoke() == false ? 0 : secondsFor(Math.Abs((float)target - from));

            if (seconds == 0)
                Show(TweenStreamState.End, target);
            else
                _tween = Life.Count(from, target, seconds, Clock.Scaled, value => Show(TweenStreamState.Update, value))
                    .OnComplete(() => Show(TweenStreamState.End, target));
        }

        private void Show(TweenStreamState state, long value)
        {
            _shown = value;
            observer.OnNext((state, value));
        }
    }
}

public enum TweenStreamState
{
    Invalid = -1,
    Init,
    Begin,
    Update,
    End,
}
