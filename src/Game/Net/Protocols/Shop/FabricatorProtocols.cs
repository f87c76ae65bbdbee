using Kav.MockServer;

namespace Kav;

/// <summary>The draws of the fabricator, by their numbers in requests and their places in the list of offers.</summary>
public enum FabricatorDraw
{
    OnePersona,
    TenPersonas,
    OneGear,
    TenGears,
    OneHero,
}

/// <summary>Asks what each draw costs, and whether it can be had.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_FABRICATOR_INFO, typeof(CGetFabricatorInfoProtocolResponse))]
public sealed class CGetFabricatorInfoProtocol : CProtocolBase<CGetFabricatorInfoProtocolParameter, CGetFabricatorInfoProtocolResponse>
{
    protected override CGetFabricatorInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetFabricatorInfoProtocolParameter request)
    {
        var offers = Array.ConvertAll(Enum.GetValues<FabricatorDraw>(), server.OfferOf);
        var heroState = offers[(int)FabricatorDraw.OneHero].is_collectable;
        return new() { resources = [.. offers, new() { is_collectable = heroState }], is_hero_collectable = heroState };
    }
}

public sealed class CGetFabricatorInfoProtocolParameter : ProtocolParameterBase<CGetFabricatorInfoProtocolResponse>;

public sealed class CGetFabricatorInfoProtocolResponse : IProtocolResponse
{
    /// <summary>One for each draw, and an empty sixth where ten heroes would stand.</summary>
    public CFabricatorInfoPacket[] resources = [];

    public int is_hero_collectable;

    public override bool IsComplete() => resources.Length > (int)FabricatorDraw.OneHero;
}

/// <summary>Draws. Price and winnings reach the client with the next inventory.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_FABRICATOR_REWARD, typeof(CGetFabricatorRewardProtocolResponse))]
public sealed class CGetFabricatorRewardProtocol
    : CProtocolBase<CGetFabricatorRewardProtocolParameter, CGetFabricatorRewardProtocolResponse>
{
    protected override CGetFabricatorRewardProtocolResponse ReceiveMock(
        MockCommonServer server, CGetFabricatorRewardProtocolParameter request)
    {
        var draw = (FabricatorDraw)request.fabricator_idx;

        return new()
        {
            rewards = server.Fabricate(draw),
            hero_price = server.OfferOf(FabricatorDraw.OneHero).qty,
            is_collectable = draw switch
            {
                FabricatorDraw.OnePersona or FabricatorDraw.TenPersonas =>
                    [State(FabricatorDraw.OnePersona), State(FabricatorDraw.TenPersonas)],
                FabricatorDraw.OneGear or FabricatorDraw.TenGears => [State(FabricatorDraw.OneGear), State(FabricatorDraw.TenGears)],
                _ => [State(draw), 0],
            },
        };

        int State(FabricatorDraw kind) => server.OfferOf(kind).is_collectable;
    }
}

public sealed class CGetFabricatorRewardProtocolParameter : ProtocolParameterBase<CGetFabricatorRewardProtocolResponse>
{
    public int fabricator_idx;
}

public sealed class CGetFabricatorRewardProtocolResponse : IProtocolResponse
{
    public CFabricatorPacket[] rewards = [];

    /// <summary>What the next hero costs.</summary>
    public int hero_price;

    /// <summary>Whether one, and ten, of this kind can be had now.</summary>
    public int[] is_collectable = [];

    public int is_hero_collectable;

    // A reply without rewards is an answer too: it is how a server says that no hero is left.
    public override bool IsComplete() => rewards.Length == 0 || is_collectable.Length > 0;
}
