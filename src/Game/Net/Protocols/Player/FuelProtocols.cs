using Kav.MockServer;

namespace Kav;

/// <summary>Fetches the fuel that has come back, and the time until more does.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_FUELSCOUNT, typeof(CGetFuelsCountProtocolResponse))]
public sealed class CGetFuelsCountProtocol : CProtocolBase<CGetFuelsCountProtocolParameter, CGetFuelsCountProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetFuelsCountProtocolResponse reply, CGetFuelsCountProtocolParameter request)
    {
        // Fuel that was bought or burned meanwhile may or may not be in this count.
        if (request.IsOutdated = request.KnownFuels != CGetFuelsCountProtocolParameter.FuelsOf(user))
            return;

        // The server counts fuel that a screen is still about to hand over.
        user.SetFuels(reply.fuels - user.WaitingFuels);
        user.FuelsChargingRemainTime(reply.fuels_charge_remaintime);
    }

    protected override CGetFuelsCountProtocolResponse ReceiveMock(MockCommonServer server, CGetFuelsCountProtocolParameter request) =>
        new() { fuels_charge_remaintime = server.GetFuelsChargeRemainTime(), fuels = server.User.fuels };
}

public sealed class CGetFuelsCountProtocolParameter : ProtocolParameterBase<CGetFuelsCountProtocolResponse>
{
    /// <summary>What the server had told when this was asked.</summary>
    internal long KnownFuels { get; } = FuelsOf(CUserInfo.Instance);

    /// <summary>Whether the answer came too late to be taken, so that the question has to be put again.</summary>
    internal bool IsOutdated { get; set; }

    internal static long FuelsOf(CUserInfo user) => user.Fuels.CurrentValue + user.WaitingFuels;
}

public sealed class CGetFuelsCountProtocolResponse : IProtocolResponse
{
    public long fuels;

    /// <summary>-1 while the tank is full.</summary>
    public int fuels_charge_remaintime;
}

/// <summary>Asks what the captain's new level pays.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LEVELUPINFO, typeof(CGetLevelUpInfoProtocolResponse))]
public sealed class CGetLevelUpInfoProtocol : CProtocolBase<CGetLevelUpInfoProtocolParameter, CGetLevelUpInfoProtocolResponse>
{
    protected override CGetLevelUpInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetLevelUpInfoProtocolParameter request)
    {
        var (fuel, maxFuel) = server.GetLevelUpReward();
        return new() { fuel = fuel, max_fuel = maxFuel };
    }
}

public sealed class CGetLevelUpInfoProtocolParameter : ProtocolParameterBase<CGetLevelUpInfoProtocolResponse>;

public sealed class CGetLevelUpInfoProtocolResponse : IProtocolResponse
{
    public int fuel;

    /// <summary>The new cap, or 0 if it stays.</summary>
    public int max_fuel;
}

/// <summary>Collects what the captain's new level pays. The sender sets the fuel and its cap.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LEVELUPREWARD, typeof(CGetLevelUpRewardProtocolResponse))]
public sealed class CGetLevelUpRewardProtocol : CProtocolBase<CGetLevelUpRewardProtocolParameter, CGetLevelUpRewardProtocolResponse>
{
    protected override CGetLevelUpRewardProtocolResponse ReceiveMock(MockCommonServer server, CGetLevelUpRewardProtocolParameter request)
    {
        var (fuel, maxFuel) = server.CollectLevelUpReward();
        return new() { reward_fuel = fuel, max_fuel = maxFuel, current_fuel = server.User.fuels };
    }
}

public sealed class CGetLevelUpRewardProtocolParameter : ProtocolParameterBase<CGetLevelUpRewardProtocolResponse>;

public sealed class CGetLevelUpRewardProtocolResponse : IProtocolResponse
{
    public long current_fuel;
    public int reward_fuel;

    /// <summary>The new cap, or 0 if it stays.</summary>
    public int max_fuel;
}
