namespace Kav.Battle.Scene;

/// <summary>
/// How long the battle's set pieces last, in seconds. The battle counts them in its own steps and its screens play along,
/// so that no fade or frame rate has a say in the fight.
/// </summary>
public static class BattleTimings
{
    public const float HeroesAppear = 2;
    public const float HeroesWalkIn = 3;
    public const float StartText = 1;
    public const float BeforeWave = 1;
    public const float BossWarning = 2;
    public const float BossEntrance = 2.6f;
    public const float AfterPersonaSkill = 1;
}
