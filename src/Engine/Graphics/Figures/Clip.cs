using Engine.Animation;

namespace Engine.Graphics;

/// <summary>A motion of a figure: one track for each bone of its rig. It is only sampled when somebody looks.</summary>
public sealed class Clip(string name, float length, bool loops, Track[] tracks, IReadOnlyList<MotionEvent>? events = null)
    : Motion(name, length, loops, events)
{
    /// <summary>The event at the moment when a blow lands or a shot leaves.</summary>
    public const string Hit = "hit";

    public Track[] Tracks => tracks;

    public void Sample(float played, Span<BonePose> poses)
    {
        var time = LocalTime(MathF.Max(played, 0));

        for (var bone = 0; bone < tracks.Length; bone++)
            poses[bone] = tracks[bone].Sample(time, Loops ? Length : 0);
    }
}
