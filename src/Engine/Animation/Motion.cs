namespace Engine.Animation;

/// <summary>Anything that an animator can play: a figure's clip, a screen's fade, or just a stretch of time with events on it.</summary>
public class Motion(string name, float length, bool loops = false, IReadOnlyList<MotionEvent>? events = null)
{
    public string Name { get; } = name;

    /// <summary>Duration of one round, in seconds.</summary>
    public float Length { get; } = length;

    public bool Loops { get; } = loops;

    /// <summary>The events on the motion, in the order of their times.</summary>
    public IReadOnlyList<MotionEvent> Events { get; } = events ?? [];

    /// <summary>Where in the motion one is after playing it that long: wrapped if it loops, else held at its end.</summary>
    public float LocalTime(float played) => Loops && Length > 0 ? played % Length : Math.Min(played, Length);

    /// <summary>Puts the target into the pose at a local time. Motions whose pose is fetched when it is drawn leave this empty.</summary>
    public virtual void Apply(SceneObject target, float time) { }

    /// <summary>Undoes what <see cref="Apply"/> did, when an animator is reset.</summary>
    public virtual void Restore(SceneObject target) { }

    /// <summary>Adds the events after one played time up to and including another. A negative start takes in those at 0.</summary>
    public void CollectEvents(float from, float to, List<MotionEvent> found)
    {
        if (Events.Count == 0)
            return;

        var repeats = Loops && Length > 0;
        var lastRound = repeats ? (int)(to / Length) : 0;

        for (var round = repeats ? (int)(Math.Max(from, 0) / Length) : 0; round <= lastRound; round++)
        {
            for (var index = 0; index < Events.Count; index++)
            {
                var time = round * Length + Events[index].Time;

                if (time > from && time <= to)
                    found.Add(Events[index]);
            }
        }
    }
}

/// <summary>A named moment in a motion.</summary>
public readonly record struct MotionEvent(float Time, string Name, string Argument = "");
