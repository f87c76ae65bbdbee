/*
 * Turns the character's notifications into effects: in boss mode an attack sends off the rocket
 * and its bursts at once, while a burst of speed only resets a clock and a counter, from which
 * OnUpdate releases the streaks.
 */
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Shows the rocket that flies at the boss, and the streaks of a burst of speed.</summary>
public sealed class RunnerSupportEffectManager : Singletone<RunnerSupportEffectManager>, RunnerIObserver
{
    private const int Streaks = 8;
    private const float StreakSeconds = 0.4f;

    private E_Mode gameMode;
    private Moment _streaked;
    /// <summary>
    /// Begins at the full count, so that no streak appears before PlayFxSpeed sets it to 0.
    /// </summary>
    private int _streaksShown = Streaks;

    private static RunnerEffects Effects => RunnerGameManager.Instance.Effects;

    public void SetGameMode(E_Mode mode) => gameMode = mode;

    public void Notify(RunnerIObservable observable)
    {
        if (observable is not RunnerCharacterController character)
            return;

        // The place is asked for with the same delay that the rocket gets, so both must change
        // together.
        if (gameMode == E_Mode.Boss && character.abilityAttack.damage > 0)
            PlayFxAttack(character.fxAttackPlane.Object.Position, RunnerBossAIStrategy.Instance.PlaceIn(RunnerBossAIStrategy.HitDelay));

        if (character.abilitySpeed.IsFaster)
            PlayFxSpeed();
    }

    /// <summary>Starts over if it is playing.</summary>
    public void PlayFxSpeed() => (_streaked, _streaksShown) = (Moment.Now, 0);

    protected override void OnUpdate()
    {
        // Streak n is due after n * 0.05 seconds, the last at 0.35. A slow frame catches up: at
        // 0.12 seconds, three have been released.
        for (; _streaksShown < Streaks && _streaked.Age >= _streaksShown * StreakSeconds / Streaks; _streaksShown++)
            Effects.Streak();
    }

    private static void PlayFxAttack(Vector3 player, Vector3 boss)
    {
        Effects.Rocket(player, boss, RunnerBossAIStrategy.HitDelay);
        Effects.Burst(RunnerEffects.Tone.Gold, boss + new Vector3(-110, 0, 0), size: 1.5f, RunnerBossAIStrategy.HitDelay);
        Effects.Burst(RunnerEffects.Tone.Teal, boss + new Vector3(-200, 130, 0), size: 0.8f, RunnerBossAIStrategy.HitDelay + 0.08f);
    }
}
