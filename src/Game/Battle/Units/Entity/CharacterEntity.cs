using Engine.Animation;
using Engine.Physics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.Looks;
using Kav.Battle.Units.States;
using Kav.Battle.Units.Steering;
using Kav.Framework.Components;

namespace Kav.Battle.Units;

/// <summary>
/// One fighter on the field, hero or monster. Its animator's states decide what it does, and its clips' events make its hits.
/// </summary>
public sealed partial class CharacterEntity : CustomTimedBehaviour
{
    /// <summary>Far outside the walls, where those wait who are not on stage.</summary>
    private static readonly Vector3 Wings = new(200, 0, 200);

    private string? _intention;
    private Vector3 beforePosition;

    /// <summary>New for each use of the pooled object, and never 0.</summary>
    public uint uid;

    public int baseTableID;
    public int personaTableID;
    public int heroIdx = -1;
    public int combatPower;
    public int heroZodiac;
    public int personaZodiac;
    public SideType side;
    public bool isBoss;
    public Vector3 originalSpawnedPosition;
    public double lastImmunePrintedTime = double.NegativeInfinity;

    public PoolingObject? poolingObject { get; private set; }

    public CharacterAI ai { get; private set; } = null!;

    public Animator animator { get; private set; } = null!;

    public CharacterEvent ce { get; private set; } = null!;

    public CircleCollider col { get; private set; } = null!;

    public RTSBoid boid { get; private set; } = null!;

    public UnitLook Look { get; private set; } = null!;

    /// <summary>Plays the figure's clips for a cut scene, between <see cref="SetToActorAnimationMode"/> and its end.</summary>
    public AnimClipPlayer Acp { get; private set; } = null!;

    public BattleManager Battle { get; private set; } = null!;

    /// <summary>Set it to have the unit write down what its operations do.</summary>
    public OperationTrace? Trace { get; set; }

    public Vector3 Position => Object.Position;

    /// <summary>Prepares the unit's object, once however often the pool hands it out.</summary>
    public void Init(PoolingObject? poolingObject, CharacterAI ai, Animator animator, CharacterEvent ce)
    {
        (this.poolingObject, this.ai, this.animator, this.ce) = (poolingObject, ai, animator, ce);

        col = Object.Add<CircleCollider>();
        Object.Add(new Body { SolidLayers = Layers.WallMask, IgnoresPause = true });
        boid = Object.Add<RTSBoid>();
        Look = Object.Get<UnitLook>()!;
        Acp = CharacterModel.MakeActor(Object);

        ce.onEHITWithStateInfoDelegate = (state, hit) => OnEHITWithStateInfo(state, hit, isIssuedFromPersona: false);
        ce.onStartBlockActiveSkillDelegate = OnStartBlockPersonaSkill;
        ce.onEndBlockActiveSkillDelegate = OnEndBlockPersonaSkill;
        InitVisual();

        foreach (var behaviour in animator.Behaviours<CharacterEntityStateMachineBehaviour>())
            behaviour.InitializeState(this);
    }

    /// <summary>Makes it fresh for a battle: whole, unangered, and without anything left of its last use.</summary>
    public void ReEnable()
    {
        Battle = BattleManager.Instance;
        Object.Layer = Layers.Hero;
        isBoss = false;
        _intention = null;
        syncRotTarget = null;
        lastImmunePrintedTime = double.NegativeInfinity;

        ResetEffect();
        ResetSkill();
        ResetPersonaMeasure();
        ResetStat();
        ResetLife();
        RemoveStrategy();
        ResetVisual();
        ResetMonsterSightIncreaseAfterTime();
        ResumeActorAnimationMode();

        ai.ClearDestination();
        ai.ResetAnimatorParameterUpdator();
        boid.ResetVariables();
        boid.Enabled = true;
        col.Enabled = true;
        ResetCustomTime();
    }

    public void Hide()
    {
        PreserveCurrentPosition();
        Object.Position = Wings;
    }

    public void Show() => Object.Position = beforePosition;

    public void PreserveCurrentPosition() => beforePosition = Position;

    public void LookAt(CharacterEntity target) => Face(target.Position - Position);

    public static float CalcDistance(CharacterEntity a, CharacterEntity b) => Vector3.Distance(a.Position, b.Position);

    /// <summary>Tells the animator what to do next. A unit has one intention: an older one that was not yet taken up is dropped.</summary>
    public void SetAITrigger(string name)
    {
        // The whole battle waits for a persona's call, so nothing may take it back.
        if (_intention is not (null or UnitParameters.ActiveSkill))
            animator.ResetTrigger(_intention);

        _intention = name;
        animator.SetTrigger(name);
    }

    public void SetAIBool(string name, bool value) => animator.SetBool(name, value);

    /// <summary>Hands the figure over to a cut scene, which plays clips on it by hand.</summary>
    public void SetToActorAnimationMode()
    {
        boid.shouldIgnoreSimulation = true;
        animator.Enabled = false;
    }

    public void ResumeActorAnimationMode()
    {
        boid.shouldIgnoreSimulation = IsPaused;
        animator.Enabled = true;
        Acp.Stop();
        Look.Figure.Stop();
    }

    protected override void OnTimeUpdate()
    {
        if (Battle.State == BattleManager.GameState.Playing)
        {
            ProcessActiveEffect();
            ProcessCC();
            DecreaseCoolTimeSkills();
            UsePersonaSkillWhenIfRegistered();
            UseAutoSkillWheneverPossible();
            ProcessPassiveSkills();
        }

        // A blow that has been announced must fall where it was shown.
        boid.GivesWay = Battle.State == BattleManager.GameState.Playing && !Row.immovable && !isBoss
            && CurrentActiveSkillWhichPerformingNow is not { Row.is_monster_indicator: true };

        ProcessKnockback();
        ProcessSightIncrease();
        ProcessStrategy();
        ProcessDeathDissolve();
        UpdateHPBar();
        skillIndicator.Advance();
    }

    protected override void OnPaused()
    {
        animator.Speed = 0;
        boid.shouldIgnoreSimulation = true;
    }

    protected override void OnResume()
    {
        animator.Speed = 1;
        boid.shouldIgnoreSimulation = !animator.Enabled;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        boid.Enabled = false;
        col.Enabled = false;
    }

    private void Face(Vector3 direction)
    {
        boid.syncRot = false;

        if (direction.Flat() != Vector3.Zero)
            Object.Yaw = Angles.YawOf(direction);

        boid.SyncTransformRotToBoid();
    }
}
