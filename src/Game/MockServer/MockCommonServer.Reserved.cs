using Kav.MockServer.Records;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class MockCommonServer
{
    public static string MD5Hash(string text) => CMiscFunc.GetMD5String(text);

    /// <summary>Whether the step up to a level is a rank-up, which it is for all personas alike.</summary>
    public static bool IsPersonaRankUpLevel(int level) => Tables.PersonaLevelUpTable[level - 1] is { rank_up_link: > 0 };

    /// <summary>Adds the price of one rank to a list.</summary>
    public static void CalculatePersonaRankUpRequireResources(int groupId, int currentRank, List<MockChangedResource> list)
    {
        if (!Tables.PersonaRankUpTable.TryGetValue(out var row, groupId, currentRank))
            throw MissingRow.Error("persona_rank_up", $"group_id={groupId}, rank={currentRank}");

        list.Add(MockChangedResource.Minerals(row.mineral));
        list.Add(row.price_type switch
        {
            PricedInCurrency => new(row.price_id, row.price_value, 0),
            PricedInMaterial => MockChangedResource.Material(row.price_id, row.price_value),
            _ => throw new InvalidDataException($"재료아이템 {MissingRow.Marked($"id={row.id}")} 의 price_type={row.price_type} 은 정의되지 않은 타입입니다."),
        });
    }

    /// <summary>The stage that must be played again after a result; 0 after a win.</summary>
    public static int GetNextStageId(int stageId, int result) => result == CReportEndBattleProtocolParameter.Win ? 0 : stageId;

    /// <summary>The seconds left of a span that began at a Unix time; negative once it is over.</summary>
    public int CalculateRemainTime(int totalSeconds, long start) => int.CreateSaturating(start + totalSeconds - GetCurrentTimeSeconds());

    /// <summary>A battle gives no experience, so this only tells where the player stands.</summary>
    public CExperiencePointPacket ObtainExpByBattle() => ObtainExp(0);

    /// <summary>Gives all the currencies among a stage's rewards, whichever star or mission they belong to.</summary>
    public CChangedResourcePacket[] AcquireResourcesByBattle(int stageId) =>
        Grant(Tables.CampaignStageRewardTable13.FindByStageId(stageId)
            .Where(row => row.reward_type < HeroGear).Select(row => new MockChangedResource(row.reward_type, row.qty)));

    public MockUserCampaignAchieve? SelectUserCampaignAchieve(int achieveId) =>
        Records.userCampaignAchieveRepository.Find(achieve => achieve.achieve_id == achieveId);

    public MockUserCampaignAchieve[] SelectUserCampaignAchievesBySpaceId(int spaceId) =>
        [.. Records.userCampaignAchieveRepository.Where(achieve => achieve.space_id == spaceId)];

    public void DeleteUserPersonaGear(long pgearIdx) => Records.userPersonaGearRepository.Remove(pgearIdx);

    /// <summary>Deletes hero gear, and gives nothing for it.</summary>
    public void ConsumedHeroGear(long[] hgearsIdx) => hgearsIdx.ForAll(index => Records.userHeroGearRepository.Remove(index));

    /// <summary>Sets the points of the player's scanner event, if they have had one.</summary>
    public MockUserScannerEvent? InsertUserScannerEvent(int point)
    {
        var record = SelectUserScannerEvent();
        record?.point = point;
        return record;
    }

    private const int PricedInMaterial = 2;

    /// <summary>The present time, in Unix seconds.</summary>
    public long GetCurrentTimeSeconds() => Now.ToUnixTimeSeconds();
}
