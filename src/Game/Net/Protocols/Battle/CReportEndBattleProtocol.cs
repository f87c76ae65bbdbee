using Kav.MockServer;

namespace Kav;

/// <summary>Tells how a battle ended, and takes in all that it has won.</summary>
[CKavProtocol(CProtocolConstants.CMD_REPORT_END_BATTLE, typeof(CReportEndBattleProtocolResponse))]
public sealed class CReportEndBattleProtocol : CProtocolBase<CReportEndBattleProtocolParameter, CReportEndBattleProtocolResponse>
{
    protected override void Apply(CUserInfo user, CReportEndBattleProtocolResponse reply, CReportEndBattleProtocolParameter request)
    {
        var stageId = reply.current_stage_id;

        // Before anything is taken in: the marks compare the reply with how things stood.
        CampaignMarks.Set(user, reply, request.IsWin);
        user.AddUserResources(reply.changed_resources);

        if (reply.cleared_stage is { } cleared)
            user.AddOrUpdateUserClearedStage(cleared.ToVO());

        TakeInFinds(user, reply);
        user.SetGe(reply.ge);
        user.SetStars(reply.star);

        if (reply.opened_space_id > 0 && !user.SpaceIdList.Contains(reply.opened_space_id))
            user.AddSpaceId(reply.opened_space_id);

        if (stageId > 0)
            user.MoveTo(stageId, request.IsWin);

        if (request.battle_pivot_data_info is { } pivot)
            user.UpdateBattlePivotData(request.stage_id, pivot);
    }

    protected override CReportEndBattleProtocolResponse ReceiveMock(MockCommonServer server, CReportEndBattleProtocolParameter request) =>
        server.EndBattle(request);

    private static void TakeInFinds(CUserInfo user, CReportEndBattleProtocolResponse reply)
    {
        Array.ForEach(reply.obtained_inifite_gadgets, gadget => user.AddUserInfinityGadget(gadget.ToVO()));
        Array.ForEach(reply.obtained_gears, gear => user.AddUserHeroGear(gear.ToVO()));

        foreach (var persona in reply.obtained_personas)
        {
            if (!user.HasUserPersona(persona.persona_idx))
                user.AddUserPersona(persona.ToVO());

            if (persona.item_data is { } echo)
                user.AddOrUpdateUserMaterialItem(echo.ToVO());
        }

        Array.ForEach(reply.obtained_heros, hero => user.AddOrUpdateUserHero(hero.ToVO()));
        Array.ForEach(reply.obtained_persona_skills, skill => user.AddOrUpdateUserPersonaSkill(skill.ToVO()));
        Array.ForEach(reply.obtained_persona_gears, gear => user.AddOrUpdateUserPersonaGear(gear.ToVO()));
    }
}

public sealed class CReportEndBattleProtocolParameter : ProtocolParameterBase<CReportEndBattleProtocolResponse>
{
    public const int Win = 7;

    public int stage_id;

    /// <summary>The stars earned, 0 in an adventure.</summary>
    public int clear_lv;

    /// <summary>7 won, 8 all heroes fell, 9 out of time.</summary>
    public int result;

    public CBattleKilledMonstersPacket[] killed_monsters = [];
    public int stage_remaintime;
    public int battle_score;
    public bool isAuto;
    public CBattleHeroStatisticReportPacket[] hero_end_reports = [];
    public CBattlePivotDataParameterPacket? battle_pivot_data_info;

    internal bool IsWin => result == Win;
}

public sealed class CReportEndBattleProtocolResponse : IProtocolResponse
{
    public int current_stage_id;

    /// <summary>The total, as are the stars.</summary>
    public long ge;

    public long star;
    public int opened_space_id;
    public CChangedResourcePacket[] changed_resources = [];
    public CUserClearedStagePacket? cleared_stage;
    public CUserInfinityGadgetPacket[] obtained_inifite_gadgets = [];
    public CGachaHeroGearPacket[] obtained_gears = [];
    public CGachaPersonaPacket[] obtained_personas = [];
    public CUserHeroPacket[] obtained_heros = [];
    public CUserPersonaSkillPacket[] obtained_persona_skills = [];
    public CUserPersonaGearPacket[] obtained_persona_gears = [];
}
