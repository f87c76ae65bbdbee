using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>Something about the character that a find can change, for good or for a time.</summary>
public abstract class RunnerCharacterAbility(RunnerCharacterController owner) : RunnerIItemVisitable
{
    private Moment _end;

    protected RunnerCharacterController controller => owner;

    protected bool IsTimerRunning => _end.HasHappened;

    public void Accept(RunnerIItemVisitor visitor) => visitor.Visit(this);

    /// <summary>Ends its effect, as the end of its timer does.</summary>
    public virtual void Reset() => _end = default;

    internal void Update()
    {
        if (IsTimerRunning && _end.Age >= 0)
            Reset();
    }

    protected void StartTimer(float seconds) => _end = Moment.In(seconds);
}

/// <summary>The run's speed. A pause and a find each put the multiplier to go back to on one stack.</summary>
public sealed class RunnerCharacterAbilitySpeed(RunnerCharacterController owner, float speed, float multiple)
    : RunnerCharacterAbility(owner)
{
    private readonly Stack<float> affectedSpeedMultiple = new();

    /// <summary>Whether a find changes the speed, up or down.</summary>
    public bool isSpeedUp { get; private set; }

    public bool isPause { get; private set; }

    /// <summary>The multiplier of the present phase.</summary>
    public float originSpeedMultiple { get; private set; } = multiple;

    public float CurrentSpeed => speed;

    public float CurrentSpeedMultiple { get; private set; } = multiple;

    /// <summary>How fast the runner is, in tiles a second.</summary>
    public float Velocity => CurrentSpeed * CurrentSpeedMultiple;

    public bool IsFaster => isSpeedUp && CurrentSpeedMultiple > originSpeedMultiple;

    public bool IsSlower => isSpeedUp && CurrentSpeedMultiple < originSpeedMultiple;

    public void Pause()
    {
        if (isPause)
            return;

        isPause = true;
        affectedSpeedMultiple.Push(CurrentSpeedMultiple);
        Change(0);
    }

    public void Resume()
    {
        if (!isPause)
            return;

        isPause = false;

        if (!affectedSpeedMultiple.TryPop(out var before))
        {
            CLogger.LogError("affectSpeedMultiple empty!!");
            before = originSpeedMultiple;
        }

        Change(before);
    }

    /// <summary>Sets the multiplier of a new phase, which is also what the end of a pause or of a find then brings back.</summary>
    public void SetSpeedMultiple(float value)
    {
        var depth = affectedSpeedMultiple.Count;

        affectedSpeedMultiple.Clear();

        while (affectedSpeedMultiple.Count < depth)
            affectedSpeedMultiple.Push(value);

        originSpeedMultiple = value;
        Change(isPause ? 0 : value);
    }

    /// <summary>Call <see cref="Reset"/> first: finds do not add up.</summary>
    public void Set(float factor, float duration)
    {
        isSpeedUp = true;
        affectedSpeedMultiple.Push(isPause ? affectedSpeedMultiple.Peek() * factor : CurrentSpeedMultiple);
        CurrentSpeedMultiple *= factor;
        StartTimer(duration);
        ShowPace();

        if (factor < 1)
            controller.fxSlow.Show(AnimationName.Item.Hit);
    }

    public override void Reset()
    {
        if (!isSpeedUp)
            return;

        var before = affectedSpeedMultiple.Pop();

        base.Reset();
        isSpeedUp = false;

        if (!isPause)
            Change(before);

        ShowPace();
    }

    private void Change(float value)
    {
        CurrentSpeedMultiple = value;
        controller.NotifyObserver();
    }

    private void ShowPace()
    {
        if (controller.IsRun)
            controller.Run();
    }
}

/// <summary>The strength of a jump, which no find changes.</summary>
public sealed class RunnerCharacterAbilityJump(RunnerCharacterController owner, float power) : RunnerCharacterAbility(owner)
{
    public float CurrentJump => power;

    public float CurrentJumpMultiple { get; set; } = 1;

    public float Jump => CurrentJump * CurrentJumpMultiple;
}

/// <summary>Whether the character cannot be hurt, after a hit or through a find.</summary>
public sealed class RunnerCharacterAbilityImmune(RunnerCharacterController owner) : RunnerCharacterAbility(owner)
{
    /// <summary>Cannot be cleared while a find's protection lasts.</summary>
    public bool IsImmune { get; set => field = value || IsTimerRunning; }

    /// <summary>A second find only starts the time again.</summary>
    public void Set(bool isImmune, float duration)
    {
        if (!IsTimerRunning)
        {
            IsImmune = isImmune;
            controller.fxImmune.Show(AnimationName.Item.Appear, then: AnimationName.Item.Loop);
        }

        StartTimer(duration);
    }

    public override void Reset()
    {
        if (IsTimerRunning)
            controller.fxImmune.Show(AnimationName.Item.Out);

        base.Reset();
        IsImmune = false;
    }
}

/// <summary>A shield that takes one hit, and has no timer.</summary>
public sealed class RunnerCharacterAbilityShield(RunnerCharacterController owner) : RunnerCharacterAbility(owner)
{
    public bool IsShield { get; private set; }

    public void Set(bool isShield)
    {
        IsShield = isShield;

        if (isShield)
            controller.fxShield.Show(AnimationName.Item.Appear, then: AnimationName.Item.Loop);
    }

    public override void Reset()
    {
        if (!IsShield)
            return;

        IsShield = false;
        controller.fxShield.Show(AnimationName.Item.Out);
        RunnerSoundManager.PlaySound(Item_Shield_Acquire, semitones: -7);
    }
}

/// <summary>A magnet, which widens the take area and makes finds fly to the character.</summary>
public sealed class RunnerCharacterAbilityMagnetic(RunnerCharacterController owner) : RunnerCharacterAbility(owner)
{
    private const float Reach = 10;

    public bool IsMagnetic { get; private set; }

    /// <summary>A second magnet only starts the time again.</summary>
    public void Set(bool isMagnetic, float duration)
    {
        if (!IsTimerRunning)
        {
            IsMagnetic = isMagnetic;
            controller.TakeArea.Enlarge(Reach);
            controller.fxMagnet.Show(AnimationName.Item.Hit);
        }

        StartTimer(duration);
    }

    public override void Reset()
    {
        base.Reset();
        IsMagnetic = false;
        controller.TakeArea.Enlarge(1);
    }
}

/// <summary>The lives, which end a run only before the chaser.</summary>
public sealed class RunnerCharacterAbilityLife(RunnerCharacterController owner, int lives) : RunnerCharacterAbility(owner)
{
    public int totalLifeAmount { get; } = lives;

    public int lifeAmount { get; private set; } = lives;

    /// <summary>Whether a life has just been lost, so that no other can be.</summary>
    public bool isDamage => IsTimerRunning;

    public void Set(bool isLife)
    {
        if (!isLife)
            return;

        lifeAmount = Math.Clamp(lifeAmount + 1, 0, totalLifeAmount);
        controller.fxLife.Show(AnimationName.Item.Appear1);
    }

    public void Damage()
    {
        if (isDamage)
            return;

        StartTimer(controller.commonData.knockBackDuration);
        lifeAmount--;
        controller.NotifyObserver();

        if (controller.gameMode == E_Mode.Escape)
            controller.fxLife.Show(AnimationName.Item.Appear2);
    }
}

/// <summary>The damage that waits to be dealt to the boss.</summary>
public sealed class RunnerCharacterAbilityAttack(RunnerCharacterController owner) : RunnerCharacterAbility(owner)
{
    public int damage { get; private set; }

    public void Set(int amount)
    {
        damage = amount;

        if (controller.gameMode == E_Mode.Boss)
            controller.fxAttackPlane.Show(AnimationName.Player.Attack, then: AnimationName.Player.Hit);
    }

    public override void Reset() => damage = 0;
}

/// <summary>The coins collected, and the seconds that wait to be added to the clock.</summary>
public sealed class RunnerCharacterDisplayInfo(RunnerCharacterController owner) : RunnerCharacterAbility(owner)
{
    public int CoinValue { get; set; }

    public float AddTimeLimit { get; private set; }

    public void Set(float seconds)
    {
        AddTimeLimit += seconds;
        controller.fxTime.Show(AnimationName.Item.Appear);
    }

    public override void Reset() => AddTimeLimit = 0;
}
