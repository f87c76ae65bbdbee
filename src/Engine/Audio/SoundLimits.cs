namespace Engine.Audio;

/// <summary>Keeps a crowded moment clear by choosing which effects are heard. Endless sounds and music are never touched.</summary>
public static class SoundLimits
{
    public const int OfOneClip = 3;
    public const int InAll = 24;

    /// <summary>Equal sounds closer than this would be heard as one, only louder.</summary>
    public const float SecondsBetweenEquals = 0.04f;

    /// <summary>Who must fall silent for the newcomer: one of the playing sources (oldest first), the newcomer itself, or nobody.</summary>
    internal static AudioSource? WhoGivesWay(List<AudioSource> playing, AudioSource newcomer)
    {
        if (newcomer.Loop)
            return null;

        AudioSource? oldestEqual = null, weakest = null;
        var (equals, all) = (0, 0);

        foreach (var source in playing)
        {
            if (!source.IsHeard || source.Loop || source.IsPaused)
                continue;

            if (source.Clip == newcomer.Clip)
            {
                if (source.Time < SecondsBetweenEquals)
                    return newcomer;

                if (equals++ == 0)
                    oldestEqual = source;
            }

            if (all++ == 0 || source.Priority > weakest!.Priority)
                weakest = source;
        }

        if (equals >= OfOneClip)
            return oldestEqual;

        if (all < InAll)
            return null;

        return weakest!.Priority >= newcomer.Priority ? weakest : newcomer;
    }
}
