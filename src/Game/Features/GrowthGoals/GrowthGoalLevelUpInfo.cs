using System.Text.Json.Serialization;
using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals;

/// <summary>The next level of a hero, a persona or a persona's skill, and how near the player is to affording it.</summary>
public sealed class GrowthGoalLevelUpInfo
{
    /// <summary>Where one goal waits in the settings, as JSON, until the lab has shown it.</summary>
    public const string SettingsKey = PlayerSettings.LevelGoal;

    public ACTOR_TYPE actor;
    public LAB_CATEGORY category;

    /// <summary>The index of the hero or persona; for a skill, its id.</summary>
    public long idx;

    public bool isAvailable;

    /// <summary>The hero, or the persona's hero, is in the current formation. Never set for a skill.</summary>
    public bool isDeploied;

    /// <summary>The sum of all costs, whatever their kind.</summary>
    public int goalTotalRes;

    /// <summary>Percent of the lacking costs that the player holds; 0 for an affordable goal.</summary>
    public float progress;

    /// <summary>Minerals first; then DNA, skill books or the material of a rank-up.</summary>
    [JsonIgnore]
    public GrowthGoalResources[] res_info = [];

    /// <summary>The hero or persona who would grow; null if the player does not own them.</summary>
    public LabActor? FindActor() => LabActor.Find(actor, category, idx);

    /// <summary>The way from the scanner to this goal in the lab.</summary>
    public CLobbySceneData WayToLab() => new()
    {
        entryContent = ContentType.Scanner,
        destContent = ContentType.Lab,
        actor = actor,
        actor_idx = idx,
        lab_menu = category == LAB_CATEGORY.SKILL ? category : LAB_CATEGORY.LEVEL,
    };
}

/// <summary>One cost of a growth goal.</summary>
public sealed class GrowthGoalResources
{
    public USER_RESOURCE_TYPE_12 res_type;

    /// <summary>The item id of a material; otherwise 0.</summary>
    public int res_id;

    /// <summary>What the player holds, less what the goals before this one have reserved.</summary>
    public int res_userQty;

    public int res_requiredQty;

    public int Missing => Math.Max(res_requiredQty - res_userQty, 0);

    /// <summary>The share of the cost that is held, from 0 to 1.</summary>
    public float Share => Missing == 0 || res_requiredQty == 0 ? 1 : (float)res_userQty / res_requiredQty;

    public static GrowthGoalResources Of(USER_RESOURCE_TYPE_12 type, long held, int cost, int itemId = 0) =>
        new() { res_type = type, res_id = itemId, res_userQty = int.CreateSaturating(held), res_requiredQty = cost };
}
