namespace Engine.Animation;

/// <summary>An authored piece of time: the first state of its object's animator, played from its start at every activation.</summary>
public sealed class Sequence : Component
{
    /// <summary>The duration as it was authored, in seconds. Known while the object is still inactive.</summary>
    public float Length => Piece.Motion.Length;

    /// <summary>Seconds of it played so far, or of its present round if it loops.</summary>
    public float Time => Animator.Current is { } now && now.State == Piece ? Piece.Motion.LocalTime(now.Time) : 0;

    public bool Loops => Piece.Motion.Loops;

    public bool IsPlaying => IsActiveAndEnabled && Animator.IsPlaying(Piece.Name) && Time < Length;

    private Animator Animator => Object.Get<Animator>() is { Controller.States.Count: > 0 } animator
        ? animator
        : throw new InvalidOperationException($"{this} has nothing to play: give its element a state.");

    private AnimatorState Piece => Animator.Controller!.States[0];

    /// <summary>Starts it over.</summary>
    /// <param name="seconds">How long it is to take, if something else sets the pace.</param>
    public void Play(float? seconds = null)
    {
        Animator.Speed = seconds is > 0 and { } fit ? Length / fit : 1;
        Animator.Play(Piece.Name, 0);
    }

    /// <summary>Jumps ahead, at most to the end. Every event on the way still fires, in order.</summary>
    public void SkipTo(float time)
    {
        const float PastTheEnd = 0.001f;

        if (IsPlaying && time > Time)
            Animator.Evaluate((Math.Min(time, Length + PastTheEnd) - Time) / Animator.Speed);
    }

    /// <summary>Stops its own clock and shows a moment, for something else that keeps the time. Events on a way forward fire.</summary>
    public void HoldAt(float time)
    {
        Resume();

        if (Animator.Current is { } now && now.State == Piece && time >= now.Time - Clocks.Tolerance)
            Animator.Evaluate(Math.Max(time - now.Time, 0));
        else
            Animator.Play(Piece.Name, Length > 0 ? time / Length : 0);

        Animator.Speed = 0;
    }

    /// <summary>Lets it run on by itself, at its authored pace.</summary>
    public void Resume() => Animator.Speed = 1;

    protected override void OnEnabled() => Play();
}
