using Kav.Assets;
using Kav.MockServer;
using Kav.ScanRules;

namespace Kav;

/// <summary>One spin. The sender sets the fuel and adds the winnings, as its reels show them.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_NEXTSCAN, typeof(CGetNextScanProtocolResponse))]
public sealed class CGetNextScanProtocol : CProtocolBase<CGetNextScanProtocolParameter, CGetNextScanProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetNextScanProtocolResponse reply, CGetNextScanProtocolParameter request)
    {
        if (reply.spin_charging_remaintime < 0 && reply.scan_after_fuels < user.CurrentFuelMaxChargingAmount.Value)
            reply.spin_charging_remaintime = Tables.ConfigTable12.Data.fuels_charging_time;

        if (reply.experience_point is { } experience)
            user.ApplyExperiencePoint(experience);

        if (reply.spin_charging_remaintime > 0)
            user.FuelsChargingRemainTime(reply.spin_charging_remaintime);

        if (reply.nextScanResult.scatterPayouts is { } tickets)
        {
            var scanId = user.CurrentScannerIdx;
            var scanner = user.GetScannerInfoById(scanId) ?? user.AddScannerInfo(new() { scan_id = scanId });
            scanner.AddTicketCount(tickets.payout);
        }
    }

    protected override CGetNextScanProtocolResponse ReceiveMock(MockCommonServer server, CGetNextScanProtocolParameter request) =>
        WithEvent(server, request, server.NextScan(request.totalBet, WhileDeveloping(request.predictionArray), request.forceJackpot));

    // The service is asked first and the bet taken afterwards, so that a failure costs nothing.
    protected override async Task<CGetNextScanProtocolResponse> ReceiveMockAsync(
        MockCommonServer server, CGetNextScanProtocolParameter request)
    {
        if (!CUserInfo.Instance.PrefEnableScanSimulationServer)
            return await base.ReceiveMockAsync(server, request);

        var state = server.PrepareScan(request.totalBet, WhileDeveloping(request.predictionArray));
        var result = await ScanSimulationService.RequestNextScan(CUserInfo.Instance.PrefScanSimulationHost, new(state));

        return await server.Answer(() => result is not null && IsWhole(result)
            ? WithEvent(server, request, server.SettleScan(request.totalBet, result))
            : throw new MockRefusalException(Refusals.ScanServiceFailed));
    }

    /// <summary>The reels can only stop on a whole window.</summary>
    internal static bool IsWhole(NextScan_Result result) =>
        result.reels.Length == ScanSpaceSimulator.ReelCount
        && result.reels.All(reel => reel.playlines.Length == ScanSimulatorBase.RowCount);

    private static CGetNextScanProtocolResponse WithEvent(
        MockCommonServer server, CGetNextScanProtocolParameter request, CGetNextScanProtocolResponse reply)
    {
        reply.eventInfo = server.GetScannerEventInfo(reply.nextScanResult, WhileDeveloping(request.eventReelArray));
        return reply;
    }

    private static T? WhileDeveloping<T>(T? wish) where T : class => Const.BuildType == BuildType.Dev ? wish : null;
}

public sealed class CGetNextScanProtocolParameter : ProtocolParameterBase<CGetNextScanProtocolResponse>
{
    public int totalBet;

    /// <summary>Where the reels are to stop. Like the marks, heeded only in a developers' build.</summary>
    public int[]? predictionArray;

    public int[,]? eventReelArray;
    public bool forceJackpot;
}

public sealed class CGetNextScanProtocolResponse : IProtocolResponse
{
    public NextScan_Result nextScanResult = new();

    /// <summary>After the bet, before the winnings.</summary>
    public long scan_after_fuels;

    public CExperiencePointPacket? experience_point;
    public CChangedResourcePacket[] changed_resources = [];
    public int spin_charging_remaintime;
    public CScanEventPacket? eventInfo;

    public override bool IsComplete() => CGetNextScanProtocol.IsWhole(nextScanResult);
}
