using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer;

// Small rules that no command needs yet, and the self-tests for developers.
public sealed partial class MockCommonServer
{
    private const int PricedInCurrency = 1;
    private const int PricedInMaterial = 2;

    /// <summary>32 hexadecimal digits in lower case.</summary>
    [SuppressMessage("Security", "CA5351", Justification = "A fingerprint, which guards nothing.")]
    public static string MD5Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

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

    /// <summary>Logs the pay table and the state that a scanner login answers.</summary>
    public static async Task TestLoginScan()
    {
        if (await CGameNetwork.Instance.Send(new CLoginScanProtocolParameter()) is { } reply)
            LogMembers([.. reply.paytable, reply.scanState]);
    }

    /// <summary>Spins once for one fuel, and logs the wins and the state.</summary>
    public static async Task TestNextScan()
    {
        if (await CGameNetwork.Instance.Send(new CGetNextScanProtocolParameter { totalBet = 1 }) is { nextScanResult: var result })
            LogMembers([.. result.payouts, result.scanState]);
    }

    /// <summary>The present time, in Unix seconds.</summary>
    public long GetCurrentTimeSeconds() => Now.ToUnixTimeSeconds();

    /// <summary>The seconds left of a span that began at a Unix time; negative once it is over.</summary>
    public int CalculateRemainTime(int totalSeconds, long start) => int.CreateSaturating(start + totalSeconds - GetCurrentTimeSeconds());

    /// <summary>Changes a currency that is named by type 1 and its id. Only minerals and fuel can be; all else stays as it is.</summary>
    public CChangedResourcePacket ChangeUserResource2(int type, int id, long quantity)
    {
        var currency = (USER_RESOURCE_TYPE_12)id;
        var balance = type == PricedInCurrency && currency is Minerals or Fuels
            ? ChangeUserResource(currency, quantity, -1).current_quantity
            : 0;

        return Change((USER_RESOURCE_TYPE_12)type, id, quantity, balance);
    }

    /// <summary>A battle gives no experience, so this only tells where the player stands.</summary>
    public CExperiencePointPacket ObtainExpByBattle() => ObtainExp(0);

    /// <summary>Gives all the currencies among a stage's rewards, whichever star or mission they belong to.</summary>
    public CChangedResourcePacket[] AcquireResourcesByBattle(int stageId) =>
        Grant(Tables.CampaignStageRewardTable13.FindByStageId(stageId)
            .Where(row => row.reward_type < HeroGear).Select(row => new MockChangedResource(row.reward_type, row.qty)));

    private static void LogMembers(object[] records) => records.ForAll(record => Log.Info(record.ReportAllProperties()));
}
