using Kav.Battle.Scene;

namespace Kav.Battle.Units.States;

/// <summary>Stands while a skill's clip plays, and goes from its end straight on to the next attack.</summary>
public sealed class State_UseSkill : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit()
    {
        entity.SyncRotation();
        entity.boid.Hold();
    }

    protected override void OnAnimationEnd()
    {
        entity.beforeLookRot = entity.Object.Rotation;

        if (!Obey() && !Attack())
            Leave(UnitParameters.Resume);
    }
}

/// <summary>A monster shows where its next blow will fall, and then strikes.</summary>
public sealed class State_ShowSkillIndicator : CharacterEntityStateMachineBehaviour
{
    private float remainingTime;

    private RuntimeSkill Skill => entity.CurrentActiveSkillWhichPerformingNow!;

    protected override void OnInit()
    {
        entity.SyncRotation();
        entity.boid.Hold();
        remainingTime = Tables.ConfigTable12.Data.monster_indicator_display_time;

        if (Skill.dataContainer.Area is { } area)
            entity.ShowSkillIndicator(remainingTime, area, entity.Object.Forward);
    }

    protected override void OnUpdate()
    {
        if ((remainingTime -= Time.StepSeconds) > 0)
            return;

        entity.PerformRuntimeSkill(Skill, Skill.skillExecuteTarget, lookAtTarget: false, shouldDoSkillIndicator: false);
        SetAsTransitionState();
    }

    protected override void OnExit() => entity.HideSkillIndicator();
}

/// <summary>The moment of an auto skill: all others freeze, the field darkens, and the camera leans in.</summary>
public sealed class State_AutoSkillVisualCode : CharacterEntityStateMachineBehaviour
{
    private const float FreezeSeconds = 0.6f;
    private const float DarkSeconds = 0.75f;
    private const float SpotlightSeconds = 0.95f;

    protected override void OnInit()
    {
        CustomTimeManager.Instance.PauseDuringTimeExcept(entity, FreezeSeconds);
        CameraManager.Instance.PlayBlackLayerFadeInOut(DarkSeconds);
        CameraManager.Instance.PerformAutoSkillZoomIn(entity.Position);
        CameraManager.Instance.DoObjectAboveDarkScreenTimed(entity.Object, SpotlightSeconds);
    }
}

/// <summary>A hero calls its persona. However the call ends, the persona comes: the whole battle is waiting for it.</summary>
public sealed class State_ActiveSkillStart : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit() => entity.boid.Hold();

    protected override void OnExit()
    {
        var persona = entity.runtimePersona!;
        var use = entity.Battle.PersonaSkillProcessingData!;
        persona.Object.Position = entity.Position;
        persona.Object.Yaw = use.dir == Vector3.Zero ? entity.Object.Yaw : Angles.YawOf(use.dir);
        persona.Look.Reset();
        persona.SetDissolve(0);

        if (!use.isCutscene)
            CustomTimeManager.Instance.Resume();

        persona.animator.SetTrigger(use.isCutscene ? UnitParameters.PersonaStartCutScene : UnitParameters.PersonaStart);
    }
}

/// <summary>Marks the state that follows a persona's call; it does nothing.</summary>
public sealed class State_ActiveSkillEnd : CharacterEntityStateMachineBehaviour;

/// <inheritdoc cref="State_ActiveSkillEnd"/>
public sealed class State_NotifyActiveSkillEnd : CharacterEntityStateMachineBehaviour;
