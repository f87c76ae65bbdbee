using Engine.Physics;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>What the character does, or what happens to it beside that.</summary>
public interface RunnerICharacterState
{
    void EnterState(RunnerCharacterController character);

    void ExitState(RunnerCharacterController character);

    /// <summary>The character has come down on a road tile.</summary>
    void OnGroundContact();
}

/// <summary>Holds the character's one current state. Affects are states that are entered and left beside it.</summary>
public sealed class RunnerCharacterStateContext(RunnerCharacterController controller)
{
    public RunnerICharacterState? CurrentState { get; private set; }

    /// <summary>The current state too is left before it is entered again.</summary>
    public void Transition(RunnerICharacterState state)
    {
        CurrentState?.ExitState(controller);
        CurrentState = state;
        state.EnterState(controller);
    }

    public void Affect(RunnerICharacterState state) => state.EnterState(controller);

    public void CancelAffect(RunnerICharacterState state) => state.ExitState(controller);
}

/// <summary>A state as a component of the character, which works in every frame from its entry to its exit.</summary>
public abstract class RunnerCharacterState : Component, RunnerICharacterState
{
    private Moment _entered;

    protected RunnerCharacterController controller => field ??= Object.Get<RunnerCharacterController>()!;

    protected bool isUpdate { get; private set; }

    /// <summary>The seconds since its entry.</summary>
    protected float Age => _entered.Age;

    /// <summary>How far the road moves in this frame.</summary>
    protected float Stride => controller.abilitySpeed.Velocity * UnitSize * Time.Delta;

    public void EnterState(RunnerCharacterController character)
    {
        (isUpdate, _entered) = (true, Moment.Now);
        Enter();
    }

    public void ExitState(RunnerCharacterController character)
    {
        if (!isUpdate)
            return;

        isUpdate = false;
        Exit();
    }

    public virtual void OnGroundContact()
    {
    }

    protected virtual void Enter()
    {
    }

    protected virtual void Work()
    {
    }

    protected virtual void Exit()
    {
    }

    protected override void OnUpdate()
    {
        if (isUpdate && Time.Delta > 0)
            Work();
    }

    /// <summary>Takes a life, stops the road and protects the character.</summary>
    protected void Suffer(string clip)
    {
        controller.SetAnimation(clip, isLoop: false);
        controller.Immune();
        controller.abilityLife.Damage();
        controller.abilitySpeed.Pause();
        controller.Look.ShowHit();
        RunnerSoundManager.PlaySound(Char_Hit);
    }
}

/// <summary>Finds the road, and answers with the y of its tile.</summary>
public static class RunnerGround
{
    /// <summary>The road that a figure stands on, or is close above.</summary>
    public static float? Below(Vector3 feet) => Cast(feet + new Vector3(0, 100, 0), -Vector3.UnitY, 150);

    /// <summary>The lowest road at that x, if there is one.</summary>
    public static float? At(float x) => Cast(new Vector3(x, -1000, 0), Vector3.UnitY, 20_000);

    private static float? Cast(Vector3 from, Vector3 direction, float distance) =>
        PhysicsWorld.Current.Raycast(from, direction, distance, out var hit, Layers.MaskOf(Layer.Ground))
            ? hit.Collider.Object.Position.Y : null;
}
