namespace Kav.Battle.Units.Events;

/// <summary>The events of one clip, by time and then by code.</summary>
public sealed record AnimationClipInfo(string clipName, EventInfo[] eventInfo)
{
    /// <summary>Fires the events after one time up to and including another. A negative start takes in those at 0.</summary>
    public void Update(CharacterEvent receiver, float time, float prevTime, string? stateName = null)
    {
        foreach (var due in eventInfo)
        {
            if (due.Time > prevTime && due.Time <= time)
                receiver.CallEventFunc(due, stateName);
        }
    }
}

/// <summary>
/// Something that happens at a moment of a clip. Its parameter is shared by all who play the clip, so nobody changes one.
/// </summary>
public sealed record EventInfo(string Clip, string Func, float Time, object Param);
