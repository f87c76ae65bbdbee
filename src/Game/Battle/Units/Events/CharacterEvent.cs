using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Looks;
using Kav.Sound;

namespace Kav.Battle.Units.Events;

/// <summary>Makes the events on a model's clips happen: hits, effects, sounds, shakes and hidings.</summary>
public sealed partial class CharacterEvent(CharacterAddress address, SceneObject body) : Component
{
    public const string HurtClip = "hit";
    public const string EntranceClip = "entrance";

    private readonly Dictionary<string, AnimationClipInfo> mAnimationEvents = AnimationEventManager.Current.GetAnimationClipInfo(address);

    public readonly Dictionary<string, SceneObject> m_BoneDic = body.Tree().DistinctBy(bone => bone.Name).ToDictionary(bone => bone.Name);

    /// <summary>The hero, if this is a persona's model.</summary>
    public CharacterEntity? ownerEntity;

    public Action? onStartBlockActiveSkillDelegate;
    public Action? onEndBlockActiveSkillDelegate;
    public Action<string, HitEventInfo>? onEHITWithStateInfoDelegate;

    /// <summary>Called with a clip's name and events when the animator begins to play it.</summary>
    public Action<string, AnimationClipInfo?>? OnAnimationStarted;

    public AnimationClipInfo? GetAnimationClipInfo(string clipName) => mAnimationEvents.GetValueOrDefault(clipName);

    /// <summary>The attachment point of that name, or else the model itself.</summary>
    public SceneObject Bone(string? name) => FindBone(name) ?? Object;

    /// <param name="stateName">The state that plays the clip. Without one, as in a cut scene, hits do nothing.</param>
    public void CallEventFunc(EventInfo due, string? stateName = null)
    {
        switch (due.Param)
        {
            case HitEventInfo hit when stateName is not null:
                onEHITWithStateInfoDelegate?.Invoke(stateName, hit);
                break;

            case EffectEventInfo effect:
                EVFX(effect, due.Time);
                break;

            case AudioEventInfo sound when SoundManager.Exists:
                SoundManager.Instance.PlaySound(sound, overlapGroup: 0, isLoop: false, Sounds.PanOf(Object.Position));
                break;

            case CameraEventInfo { eEventType: ECameraEventType.SHAKE } shake:
                CameraManager.Instance?.PlayShake(shake.amplitude, shake.frequency, shake.duration, shake.bFixedSeed ? shake.nSeed : null);
                break;

            case CameraEventInfo staged:
                BattleEffects.Current.Play(staged.strObj, Object.Position, Object.Yaw)?.Life = staged.fLife;
                break;

            case DurationEventInfo window:
                (window.type == DurationType.Begin ? onStartBlockActiveSkillDelegate : onEndBlockActiveSkillDelegate)?.Invoke();
                break;

            case UnactiveEventInfo hiding:
                EUA(hiding, due.Time);
                break;
        }
    }

    /// <summary>Fires the opening events of a clip that the animator does not play.</summary>
    public void Cue(string clip) => GetAnimationClipInfo(clip)?.Update(this, time: 0, prevTime: -1);

    public void DestroyCreatedEffects()
    {
        dicStaticEffects.Clear();
        BattleEffects.Current.StopAllOf(this);
    }

    private SceneObject? FindBone(string? name)
    {
        if (name is not null && m_BoneDic.TryGetValue(name, out var bone))
            return bone;

        Log.Warning($"{name} 이름으로 찾을 수 있는 더미가 없습니다.");
        return null;
    }
}
