/*
 * Holds the exact strings by which battle code addresses the parameters and clips of unit and
 * persona controllers, so that each text stands in one place. Many values differ from their C#
 * names, as with TacticsMove and strategyMoveToDest, so a rename in a controller has to be
 * followed in the string, not in the identifier. TriggerOf holds the only logic and turns a
 * control effect of the rules into one of these strings.
 */
using Kav.Battle.Rules;

namespace Kav.Battle.Units;

/// <summary>
/// The parameters by which code speaks to the controllers of units and personas. The content check finds each in one of them.
/// </summary>
public static class UnitParameters
{
    public const string Resume = "resumeInitialState";
    public const string TacticsMove = "strategyMoveToDest";
    public const string Patrol = "monsterPatrolToDestination";
    public const string Chase = "MoveToTargetToUseSkill";
    public const string WaitTurn = "waitTurn";
    public const string Warn = "ShowSkillIndicator";
    public const string AutoSkill = "AutoSkill";
    public const string ActiveSkill = "ActiveSkill";

    public const string Controlled = "effect_cc";
    public const string Stun = "effect_stun_trigger";
    public const string Down = "effect_down_trigger";
    public const string Knockback = "effect_knockback_trigger";
    public const string Airborne = "effect_airborne_trigger";
    public const string Death = "Death";
    public const string FirstDeathClip = "Die_1";

    public const string WalkSpeed = "walkSpd";
    public const string MoveSpeed = "moveSpd";
    public const string AttackSpeed = "atkSpd";

    public const string IsHero = "IsHero";
    public const string IsMonster = "IsMonster";
    public const string Playing = "IsGamePlaying";
    public const string Won = "IsGameWin";
    public const string Lost = "IsGameLost";
    public const string SpawnAdventureHero = "spawnAdventureHero";
    public const string SpawnDefaultHero = "spawnDefaultHero";
    public const string SpawnMob = "spawnMob";
    public const string DoneEntrance = "doneEntrance";
    public const string DoneAdventureSpawn = "doneAdventureSpawn";

    public const string PersonaStart = "Start";
    public const string PersonaStartCutScene = "StartCamera";

    /// <summary>
    /// Stun, down and knockback have arms of their own. Any other factor ends in Airborne without
    /// an error, so a new kind of control silently gets that trigger until it has an arm here.
    /// </summary>
    public static string TriggerOf(FunctionFactorType control) => control switch
    {
        FunctionFactorType.effect_stun => Stun,
        FunctionFactorType.effect_down => Down,
        FunctionFactorType.effect_knockback => Knockback,
        _ => Airborne,
    };
}
