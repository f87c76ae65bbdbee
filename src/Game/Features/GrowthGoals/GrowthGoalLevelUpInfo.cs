using Kav.Battle.Rules;
using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals;

/// <summary>A hero, a persona or a persona's skill that is worth a level-up.</summary>
public sealed class GrowthGoalLevelUpInfo
{
    /// <summary>Where one goal waits in the settings, as JSON, until the lab has shown it.</summary>
    public const string SettingsKey = "GrowthGoalLevelUpData";

    public ACTOR_TYPE actor;
    public LAB_CATEGORY category;

    /// <summary>The index of the hero or persona; for a skill, its id.</summary>
    public long idx;
}
