using Kav.Battle.Scene;

namespace Kav.Battle.Units.Events;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AnimationEventManager
{
    /// <summary>A clip's events by time; none for a clip without any.</summary>
    public IReadOnlyList<EventInfo> GetEventList(CharacterAddress model, string clipName) =>
        GetAnimationClipInfo(model).GetValueOrDefault(clipName)?.eventInfo ?? [];
}

public sealed partial class CharacterEvent
{
    public void CreateEffectObjectBone(EffectEventInfo effect, SceneObject bone) => Spawn(effect, bone, effect.fLife);
}
