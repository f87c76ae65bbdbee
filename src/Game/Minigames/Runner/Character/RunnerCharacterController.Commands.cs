/*
 * Turns game events and commands from other code into changes of the character's state. Lasting
 * states go through Enter, which refuses once the run is won or lost; being pushed and being
 * immune are affects, which run beside the current state. AddStates must have run before any
 * command, since it makes the states and their context. In a run, Ready brings the character in,
 * StartRun hands it to the player, Phase raises the speed, and Win or Lose closes it.
 */
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

public sealed partial class RunnerCharacterController
{
    private RunnerCharacterStateContext stateContext = null!;
    private RunnerICharacterState stateIdle = null!, stateRun = null!, stateJump = null!, stateJump2 = null!, stateSlide = null!;
    private RunnerICharacterState stateDamage = null!, stateImmune = null!, stateReturn = null!, stateReturnRise = null!;
    private RunnerICharacterState statePushed = null!, stateRestore = null!, stateWin = null!, stateLose = null!;

    /// <summary>
    /// Null until the first command enters a state, so the tests below are all false until then.
    /// </summary>
    public RunnerICharacterState? CurrentState => stateContext.CurrentState;

    public bool IsRun => CurrentState == stateRun;

    public bool IsJump => CurrentState == stateJump || CurrentState == stateJump2;

    public bool IsSlide => CurrentState == stateSlide;

    public bool IsReturn => CurrentState == stateReturn && abilityImmune.IsImmune;

    /// <summary>Whether the player is in control.</summary>
    public bool IsUnderWay => IsRun || IsJump || IsSlide;

    protected override (E_Event, Action)[] Handlers =>
        [(E_Event.Ready, Ready), (E_Event.Start, StartRun), (E_Event.Win, Win), (E_Event.Lose, Lose), (E_Event.Phase, Phase)];

    private bool HasEnded => CurrentState == stateWin || CurrentState == stateLose;

    public void Idle() => Enter(stateIdle);

    /// <summary>
    /// Running again while already running leaves and re-enters the state, which Phase and the
    /// speed ability use to renew it. The damage state is not cut short by this; another command
    /// has to lead out of it.
    /// </summary>
    public void Run()
    {
        if (CurrentState != stateDamage)
            Enter(stateRun);
    }

    /// <summary>
    /// A run allows the first jump and the first jump allows the second. In any other state, a
    /// slide included, the call does nothing.
    /// </summary>
    public void Jump()
    {
        if (IsRun)
            Enter(stateJump);
        else if (CurrentState == stateJump)
            Enter(stateJump2);
    }

    public void Slide() => Enter(stateSlide);

    public void Damage()
    {
        if (HasEnded || abilityImmune.IsImmune)
            return;

        // The shield is used up before the state is looked at, so it also goes when a hit comes
        // during a return. No life is taken here.
        if (abilityShield.IsShield)
            abilityShield.Reset();
        else if (CurrentState != stateReturn && CurrentState != stateReturnRise)
            Enter(stateDamage);
    }

    public void Return() => Enter(stateReturn);

    public void ReturnRise() => Enter(stateReturnRise);

    public void Pushed()
    {
        if (CurrentState != stateRestore && CurrentState != stateReturn && !HasEnded)
            stateContext.Affect(statePushed);
    }

    /// <summary>
    /// Does nothing when no push is on, because a state that is not active ignores its exit.
    /// </summary>
    public void CancelPushed() => stateContext.CancelAffect(statePushed);

    public void Immune() => stateContext.Affect(stateImmune);

    public void Restore() => Enter(stateRestore);

    public void Win() => End(stateWin);

    public void Lose() => End(stateLose);

    private void Ready()
    {
        var duration = RunnerUIManager.IntroSeconds(gameMode);
        // The distance the road covers during the intro, so that the character enters at running
        // pace: 2 seconds at 5 tiles a second and a multiplier of 1 make 10 tiles.
        var way = duration * commonData.runSpeed * commonData.phaseRunSpeedMultiple[currentPhase] * UnitSize;

        // The state is idle although the run clip plays, so Jump has no effect during the entry.
        Idle();
        SetAnimation(AnimationName.Player.Run, isLoop: true);
        UseGravity(false);
        Object.Position = startPoint with { X = startPoint.X - way };
        this.Tween(Object.Position, startPoint, duration, Clock.Scaled, place => Object.Position = place, Ease.Linear);

        if (gameMode == E_Mode.Boss)
            fxAttackPlane.Show(AnimationName.Player.Hit, then: AnimationName.Player.Hit);
    }

    private void StartRun()
    {
        // The start may come before the entry is over; the tween must stop, or it would go on
        // moving the character after it is put in place.
        this.KillTweens();
        Object.Position = startPoint;
        UseGravity(true);
        Run();
    }

    private void Phase()
    {
        // The phase is raised before it is used as an index, so the data needs a multiplier for
        // each phase that is reached.
        abilitySpeed.SetSpeedMultiple(commonData.phaseRunSpeedMultiple[++currentPhase]);

        if (IsRun)
            Run();
    }

    // Nothing leads out of a win or a loss, or the result would never come.
    private void Enter(RunnerICharacterState state)
    {
        if (!HasEnded)
            stateContext.Transition(state);
    }

    private void End(RunnerICharacterState state)
    {
        // Affects are ended first, since they run beside the current state and a transition would
        // not stop them. The first result stands: a Lose after a Win is refused by Enter.
        this.KillTweens();
        stateContext.CancelAffect(stateImmune);
        CancelPushed();
        Enter(state);
    }

    private void AddStates()
    {
        (stateIdle, stateRun) = (Object.Add<RunnerCharacterStateIdle>(), Object.Add<RunnerCharacterStateRun>());
        (stateJump, stateJump2) = (Object.Add<RunnerCharacterStateJump>(), Object.Add<RunnerCharacterStateJump2>());
        (stateSlide, stateDamage) = (Object.Add<RunnerCharacterStateSlide>(), Object.Add<RunnerCharacterStateDamage>());
        (stateImmune, stateReturn) = (Object.Add<RunnerCharacterStateImmune>(), Object.Add<RunnerCharacterStateReturn>());
        (stateReturnRise, statePushed) = (Object.Add<RunnerCharacterStateReturnRise>(), Object.Add<RunnerCharacterStatePushed>());
        (stateRestore, stateWin) = (Object.Add<RunnerCharacterStateRestore>(), Object.Add<RunnerCharacterStateWin>());
        (stateLose, stateContext) = (Object.Add<RunnerCharacterStateLose>(), new RunnerCharacterStateContext(this));
    }
}
