using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.Looks;
using Kav.Battle.Units.States;

namespace Kav.Battle.Units;

/// <summary>A hero's persona on the field. It waits off stage, appears for its skill, and its hits count as the hero's.</summary>
public sealed class RuntimePersona : CustomTimedBehaviour
{
    public int personaId;
    public int personaLv;
    public int personaSkillLv;
    public ActorBasicDataContainer baseData = null!;

    public PoolingObject? poolingObject { get; private set; }

    public CharacterAI ai { get; private set; } = null!;

    public Animator animator { get; private set; } = null!;

    public CharacterEvent ce { get; private set; } = null!;

    public CharacterEntity entity { get; private set; } = null!;

    public UnitLook Look { get; private set; } = null!;

    public void Init(PoolingObject? poolingObject, CharacterAI ai, Animator animator, CharacterEvent ce)
    {
        (this.poolingObject, this.ai, this.animator, this.ce) = (poolingObject, ai, animator, ce);
        Look = Object.Get<UnitLook>()!;
        ce.onEHITWithStateInfoDelegate = (state, hit) => entity.OnEHITWithStateInfo(state, hit, isIssuedFromPersona: true);
    }

    public void SetOwner(CharacterEntity owner)
    {
        ce.ownerEntity = entity = owner;
        Look.Reset();
        SetDissolve(0);
        ResetCustomTime();

        foreach (var move in SkillMove.AllOf(owner.personaDataContainer!))
            ai.Teach(move);

        foreach (var behaviour in animator.Behaviours<CharacterEntityStateMachineBehaviour>())
            behaviour.InitializeState(owner);
    }

    /// <summary>1 is whole, 0 is gone.</summary>
    public float GetDissolve() => Look.Presence.Value;

    public void SetDissolve(float value) => Look.Presence.Set(value);

    public void PlayDissolveAppear(float delay, float time) => Look.Presence.Run(0, 1, time, delay);

    public void PlayDissolveDisappear(float delay, float time) => Look.Presence.Run(GetDissolve(), 0, time, delay);

    protected override void OnPaused() => (animator.Speed, Look.IsFrozen) = (0, true);

    protected override void OnResume() => (animator.Speed, Look.IsFrozen) = (1, false);
}
