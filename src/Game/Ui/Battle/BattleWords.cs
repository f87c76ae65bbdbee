using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Ui.Battle;

/// <summary>What several battle screens say in the same way.</summary>
internal static class BattleWords
{
    public static string NameOf(CampaignStage13Data stage) => $"{stage.title} {stage.title2}".Trim();

    public static string HeadingOf(CampaignStage13Data stage) => $"{stage.title3}  {NameOf(stage)}";

    public static string SummaryOf(CampaignStage13Data stage) => Words.Of($"EPIC_SUMMERY_{stage.stage_id}");

    public static CAMPAIGN_REWARD_CATEGORY_13 RewardCategoryOf(int missionIndex) =>
        CAMPAIGN_REWARD_CATEGORY_13.MISSION1 + (missionIndex - 1);

    public static string LevelOf(ActorBasicDataContainer actor) => Words.Of("BATTLE_LEVEL", actor.actor_level);

    public static string GoalOf(BattleManager battle) => battle.VictoryCondition switch
    {
        VictoryCondition.TimeElapse => Words.With("STAGE_VICTORY_TIME", "{Second}", (int)battle.VC_TimeElapse),
        VictoryCondition.MonsterCount => Words.With("STAGE_VICTORY_COUNT", "{Count}", battle.VC_MonsterCount),
        VictoryCondition.MonsterIdCount when battle.VC_MonsterCount == 1 =>
            Words.With("STAGE_VICTORY_ID", "{Name}", Tables.MonsterBasicTable.Require(battle.VC_MonsterId).name),
        VictoryCondition.MonsterIdCount => Words.With("STAGE_VICTORY_IDCOUNT", "{Name}", "{Count}",
            Tables.MonsterBasicTable.Require(battle.VC_MonsterId).name, battle.VC_MonsterCount),
        _ => Words.Of("STAGE_VICTORY_EXTERMINATION"),
    };

    /// <summary>Shows two numbers with something between them, without making a string.</summary>
    public static void SetPair(this Label label, int first, string between, int second, string format = "N0")
    {
        Span<char> text = stackalloc char[40];
        first.TryFormat(text, out var length, format);
        between.CopyTo(text[length..]);
        length += between.Length;
        second.TryFormat(text[length..], out var rest, format);
        label.SetText(text[..(length + rest)]);
    }
}
