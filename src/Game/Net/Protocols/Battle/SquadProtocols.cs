using Kav.MockServer;

namespace Kav;

/// <summary>Sets who stands in a squad's slots.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_FORMATION, typeof(CApplyFormationProtocolResponse))]
public sealed class CApplyFormationProtocol : CProtocolBase<CApplyFormationProtocolParameter, CApplyFormationProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyFormationProtocolResponse reply, CApplyFormationProtocolParameter request)
    {
        var formation = user.GetUserFormation(request.formation_idx) ?? new() { FormationIdx = request.formation_idx };
        formation.SetHeroes(request.heroes_idx);
        formation.SskillIdx = request.sskill_idx;
        user.Formations.AddOrUpdate(formation);
    }

    protected override CApplyFormationProtocolResponse ReceiveMock(MockCommonServer server, CApplyFormationProtocolParameter request)
    {
        server.ApplyFormation(request.formation_idx, request.heroes_idx, request.sskill_idx);
        return new();
    }
}

public sealed class CApplyFormationProtocolParameter : ProtocolParameterBase<CApplyFormationProtocolResponse>
{
    public long formation_idx;
    public long[] heroes_idx = [];
    public long sskill_idx;
}

public sealed class CApplyFormationProtocolResponse : IProtocolResponse;

/// <summary>Lists the player's best squads, the highest score first.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_BATTLE_SQUAD_LIST, typeof(CGetBattleSquadListProtocolResponse))]
public sealed class CGetBattleSquadListProtocol : CProtocolBase<CGetBattleSquadListProtocolParameter, CGetBattleSquadListProtocolResponse>
{
    protected override CGetBattleSquadListProtocolResponse ReceiveMock(
        MockCommonServer server, CGetBattleSquadListProtocolParameter request)
    {
        var squads = server.Records.userBattleSquadRepository.OrderByDescending(squad => squad.battle_score);
        return new() { squad_list = [.. squads.Select(squad => squad.ToPacket())] };
    }
}

public sealed class CGetBattleSquadListProtocolParameter : ProtocolParameterBase<CGetBattleSquadListProtocolResponse>;

public sealed class CGetBattleSquadListProtocolResponse : IProtocolResponse
{
    public CBattleSquadPacket[] squad_list = [];
}
