using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>Before the start: the road stands still.</summary>
public sealed class RunnerCharacterStateIdle : RunnerCharacterState
{
    protected override void Enter()
    {
        controller.SetAnimation(AnimationName.Player.Idle, isLoop: false);
        controller.abilitySpeed.Pause();
    }

    protected override void Exit() => controller.abilitySpeed.Resume();
}

/// <summary>Running, with the clip and the footsteps of the present pace.</summary>
public sealed class RunnerCharacterStateRun : RunnerCharacterState
{
    private float _stepSeconds;
    private float _nextStep;

    protected override void Enter()
    {
        var speed = controller.abilitySpeed;
        var sprints = speed.IsFaster || speed.IsSlower || controller.currentPhase > 1;

        controller.SetAnimation(sprints ? AnimationName.Player.Run2 : AnimationName.Player.Run, isLoop: true);
        controller.anim.TimeScale = speed.IsSlower ? 0.5f : 1;
        (_stepSeconds, _nextStep) = (speed.IsSlower ? 0.5f : sprints ? 0.25f : 0.3335f, 0);
    }

    protected override void Work()
    {
        if (Age < _nextStep)
            return;

        _nextStep += _stepSeconds;

        if (!controller.IsOnGround)
            return;

        RunnerSoundManager.PlayAny(Char_Run_1, Char_Run_5);
        RunnerGameManager.Instance.Effects.Puffs(Object.Position + new Vector3(-30, 10, 0), size: 0.65f);
    }
}

/// <summary>The first jump. While it rises, the character passes through what it meets.</summary>
public class RunnerCharacterStateJump : RunnerCharacterState
{
    protected virtual bool IsSecond => false;

    private bool isRise
    {
        get => controller.collider.IsTrigger;
        set => controller.collider.IsTrigger = value;
    }

    public override void OnGroundContact()
    {
        if (!isRise)
            controller.Run();
    }

    protected override void Enter()
    {
        isRise = true;
        controller.rigidbody.Velocity = controller.rigidbody.Velocity with { Y = controller.commonData.TakeOffSpeed(Time.Delta) };
        controller.SetAnimation(IsSecond ? AnimationName.Player.Jump2 : AnimationName.Player.Jump, isLoop: false);
        controller.Look.ShowJump(IsSecond);
        RunnerSoundManager.PlaySound(RunnerSoundManager.Pick(Char_Jump_1, Char_Jump_3), semitones: IsSecond ? 5 : 0);
    }

    // Asks about the step that is still to come in this frame, so that the first one downwards already lands.
    protected override void Work() => isRise = controller.rigidbody.Velocity.Y + controller.rigidbody.Gravity.Y * Time.Delta > 0;

    protected override void Exit() => isRise = false;
}

/// <summary>The second jump, on the rockets.</summary>
public sealed class RunnerCharacterStateJump2 : RunnerCharacterStateJump
{
    protected override bool IsSecond => true;
}

/// <summary>Sliding, with a lower and longer box.</summary>
public sealed class RunnerCharacterStateSlide : RunnerCharacterState
{
    private static RunnerHeroData Boxes => RunnerGameManager.Instance.Setup.Hero;

    protected override void Enter()
    {
        controller.SetAnimation(AnimationName.Player.Slide, isLoop: true);
        Boxes.Slide.Fit(controller.collider);
        RunnerSoundManager.CheckPlaySound(Char_Slide, isLoop: true);
    }

    protected override void Exit()
    {
        Boxes.Body.Fit(controller.collider);
        RunnerSoundManager.StopSound(Char_Slide);
    }
}

/// <summary>After a win the character runs out of the picture, and then the result comes.</summary>
public sealed class RunnerCharacterStateWin : RunnerCharacterState
{
    private const float LongestSeconds = 2.5f;
    private static readonly float OutOfSight = ScreenEdge + Canvas.Core.Width / 5;

    protected override void Enter()
    {
        controller.abilityImmune.IsImmune = true;
        controller.rigidbody.SolidLayers = Layers.MaskOf(Layer.Ground);
        RunnerGameManager.Instance.Effects.Fireworks(new Vector3(0, 560, 0), new Vector2(850, 200), count: 18, seconds: 3.5f);
    }

    protected override void Work()
    {
        Object.Position += new Vector3(Stride, 0, 0);

        if (controller.IsOnGround && Stride > 0)
            controller.anim.Keep(AnimationName.Player.Run);

        // The winner is not seen to drop into a gap.
        if (Object.Position.Y < -5 && controller.rigidbody.Velocity.Y < 0 && Stride > 0)
        {
            controller.rigidbody.Velocity = new Vector3(0, controller.commonData.TakeOffSpeed(Time.Delta), 0);
            controller.SetAnimation(AnimationName.Player.Jump2, isLoop: false);
        }

        if (Object.Position.X <= OutOfSight && Age < LongestSeconds)
            return;

        ExitState(controller);
        Object.SetActive(Object.Position.X <= OutOfSight);
        RunnerEventManager.Instance.Publish(E_Event.ShowResult);
    }
}

/// <summary>After a loss the character stands for a moment, its rockets carry it off, and then the result comes.</summary>
public sealed class RunnerCharacterStateLose : RunnerCharacterState
{
    protected override void Enter() => GoOut().Forget();

    private async Task GoOut()
    {
        var isChased = controller.gameMode == E_Mode.Escape;

        controller.abilitySpeed.Pause();
        controller.rigidbody.IsFrozen = true;
        controller.rigidbody.Velocity = default;

        if (RunnerGround.Below(Object.Position) is { } ground)
        {
            Object.Position = Object.Position with { Y = ground };
            controller.SetAnimation(AnimationName.Player.Idle, isLoop: true);
            await this.DelaySeconds(1, Clock.Scaled);

            if (isChased)
            {
                controller.SetAnimation(AnimationName.Player.Hit, isLoop: false);
                await this.DelaySeconds(0.7, Clock.Scaled);
            }
        }

        controller.fxRunnerOut.Object.Position = controller.fxRunnerOut.Object.Position with { X = Object.Position.X };
        controller.fxRunnerOut.Show(AnimationName.Player.Out);
        controller.SetAnimation(AnimationName.Player.Out, isLoop: false, () => Object.SetActive(false));
        RunnerSoundManager.PlaySound(UI_Defeat);
        await this.Until(() => !Object.ActiveSelf);

        if (isChased)
            await this.Delay(2000, Clock.Scaled);

        RunnerEventManager.Instance.Publish(E_Event.ShowResult);
    }
}
