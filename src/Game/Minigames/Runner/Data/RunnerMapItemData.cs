namespace Kav.Minigames.Runner;

/// <summary>What a find does to the character's abilities. Times are seconds.</summary>
public sealed class RunnerMapItemData : RunnerIItemVisitor
{
    public required string Name { get; init; }

    /// <summary>The radius within which it is picked up.</summary>
    public required float Reach { get; init; }

    public int coinValue { get; init; }

    public float addTimeLimitSecond { get; init; }

    /// <summary>A factor on the speed.</summary>
    public float addSpeedPercent { get; init; }

    public float addSpeedPercentDuration { get; init; }

    public float addImmuneDuration { get; init; }

    public bool isShield { get; init; }

    public bool isMagnetic { get; init; }

    public float isMagneticDuration { get; init; }

    public bool isLife { get; init; }

    public int damage { get; init; }

    public void Visit(RunnerCharacterAbility ability)
    {
        switch (ability)
        {
            case RunnerCharacterAbilitySpeed speed when addSpeedPercentDuration > 0:
                speed.Reset();
                speed.Set(addSpeedPercent, addSpeedPercentDuration);
                break;
            case RunnerCharacterAbilityImmune immune when addImmuneDuration > 0: immune.Set(true, addImmuneDuration); break;
            case RunnerCharacterAbilityShield shield when isShield: shield.Set(true); break;
            case RunnerCharacterAbilityMagnetic magnet when isMagnetic: magnet.Set(true, isMagneticDuration); break;
            case RunnerCharacterAbilityLife life: life.Set(isLife); break;
            case RunnerCharacterAbilityAttack attack when damage > 0: attack.Set(damage); break;
            case RunnerCharacterDisplayInfo info:
                info.CoinValue += Math.Max(coinValue, 0);

                if (addTimeLimitSecond > 0)
                    info.Set(addTimeLimitSecond);

                break;
        }
    }
}

/// <summary>Is shown the character's abilities one by one, and changes those that concern it.</summary>
public interface RunnerIItemVisitor
{
    void Visit(RunnerCharacterAbility ability);
}

/// <summary>Can be changed by a find.</summary>
public interface RunnerIItemVisitable
{
    void Accept(RunnerIItemVisitor visitor);
}
