using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer;

// Small rules that no command needs yet, and the self-tests for developers.
public sealed partial class MockCommonServer
{
    private const int PricedInCurrency = 1;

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

    /// <summary>Changes a currency that is named by type 1 and its id. Only minerals and fuel can be; all else stays as it is.</summary>
    public CChangedResourcePacket ChangeUserResource2(int type, int id, long quantity)
    {
        var currency = (USER_RESOURCE_TYPE_12)id;
        var balance = type == PricedInCurrency && currency is Minerals or Fuels
            ? ChangeUserResource(currency, quantity, -1).current_quantity
            : 0;

        return Change((USER_RESOURCE_TYPE_12)type, id, quantity, balance);
    }

    private static void LogMembers(object[] records) => records.ForAll(record => Log.Info(record.ReportAllProperties()));
}
