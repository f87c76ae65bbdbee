using Kav.MockServer;
using Kav.MockServer.Records;

namespace Kav;

/// <summary>Reads the player's whole state after the login.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_USERINFO, typeof(CGetUserInfoProtocolResponse))]
public sealed class CGetUserInfoProtocol : CProtocolBase<CGetUserInfoProtocolParameter, CGetUserInfoProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetUserInfoProtocolResponse reply, CGetUserInfoProtocolParameter request)
    {
        ApplyProfile(user, reply);
        reply.ApplyInventory(user);
        ApplyProgress(user, reply);
    }

    protected override CGetUserInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetUserInfoProtocolParameter request)
    {
        var secondsToCharge = server.GetFuelsChargeRemainTime();
        var reply = InventoryResponse.Of<CGetUserInfoProtocolResponse>(server);

        reply.fuels_charging_remaintime = secondsToCharge;
        reply.is_free_nickname = server.IsFreeUserNicknameChange();
        server.UpdateMailList();
        TellProfile(reply, server.User);
        TellProgress(reply, server);
        return reply;
    }

    private static void ApplyProfile(CUserInfo user, CGetUserInfoProtocolResponse reply)
    {
        user.Nickname = reply.nickname;
        user.IsFreeNickname = reply.is_free_nickname;
        user.SetUserPhoto(reply.profile_id);
        user.ApplyExperiencePoint(new()
        {
            level = reply.level,
            acc_exp = reply.acc_exp,
            min_acc_exp = reply.min_acc_exp,
            max_acc_exp = reply.max_acc_exp,
        });
        user.IsLevelUp = reply.is_levelup;
        user.CurrentFuelMaxChargingAmount.Value = reply.max_fuels;
        user.FuelsChargingRemainTime(reply.fuels_charging_remaintime);

        // What a session that has ended was still about to hand over is in the total that the login tells.
        user.WaitingFuels = 0;
        user.SetScanMoreRate(reply.scan_more_rate);
        user.SetLeaderLevel(reply.leader_level);
        user.SetLeaderGauge(reply.leader_gauge);
        user.SetIsLeaderLevelUp(reply.is_leader_levelup);
        user.SetCurrentEraId(reply.current_era_id);
        user.SetCurrentSpaceId(reply.current_space_id);
        user.SetCurrentEpisodeId(reply.current_episode_id);
        user.SetCurrentStageId(reply.current_stage_id);
        user.SetCurrentScannerIdx(reply.current_scan_id);
        user.SetCurrentFormationIdx(reply.current_formation_idx);
    }

    private static void ApplyProgress(CUserInfo user, CGetUserInfoProtocolResponse reply)
    {
        user.ClearSpaceId();
        user.SpaceIdList.AddRange(reply.space_id_list);
        user.CurrentStageIdList.Clear();
        user.CurrentStageIdList.AddRange(reply.current_stage_list.Select(entry => entry.ToVO()));
        (user.HasBattlePlayData, user.BattlePlayData) = (reply.has_battleplay_data, reply.has_battleplay_data ? null : "");
        user.Formations.Replace(reply.formations.Select(formation => formation.ToVO()));
        user.Gadgets.Replace(reply.infinity_gadgets.Select(gadget => gadget.ToVO()));
        user.Achieves.Replace(reply.campaign_achieves.Select(achieve => achieve.ToVO()));
        user.ReplaceScannerInfo(reply.scanners);
        user.SetBattlePivotData(reply.battle_pivot_data);
        user.SetInitialStageDifficultyData(reply.difficulty_packets);

        if (reply.cleared_stages is { } stages)
            user.ClearedStages.Replace(stages.Select(stage => stage.ToVO()));

        if (reply.content_stats is { } states)
            user.ContentStats.Replace(states.Select(state => state.ToVO()));
    }

    private static void TellProfile(CGetUserInfoProtocolResponse reply, MockUserInfo player)
    {
        (reply.nickname, reply.photo_url, reply.profile_id) = (player.nickname, player.photourl, player.profile_id);
        (reply.level, reply.is_levelup, reply.max_fuels) = (player.level, player.is_levelup, player.max_fuels);
        (reply.acc_exp, reply.min_acc_exp, reply.max_acc_exp) = (player.acc_exp, player.min_acc_exp, player.max_acc_exp);
        (reply.leader_level, reply.leader_gauge) = (player.leader_level, player.leader_gauge);
        (reply.scan_more_rate, reply.is_leader_levelup) = (player.scan_more_rate, player.is_leader_levelup);
        (reply.current_era_id, reply.current_space_id) = (player.current_era_id, player.current_space_id);
        (reply.current_episode_id, reply.current_stage_id) = (player.current_episode_id, player.current_stage_id);
        (reply.current_scan_id, reply.current_formation_idx) = (player.current_scan_id, player.current_formation_idx);
    }

    private static void TellProgress(CGetUserInfoProtocolResponse reply, MockCommonServer server)
    {
        var records = server.Records;

        reply.space_id_list = [.. server.User.space_id_list];
        reply.current_stage_list = [.. server.User.current_stage_list.Select(entry => entry.ToPacket())];
        reply.has_battleplay_data = server.SelectUserBattlePlay().has_Data;
        reply.formations = [.. records.userFormationRepository.Values.Select(formation => formation.ToPacket())];
        reply.infinity_gadgets = [.. records.userInfinityGadgetRepository.Select(gadget => gadget.ToPacket())];
        reply.cleared_stages = [.. records.userClearedStageRepository.Select(stage => stage.ToPacket())];
        reply.content_stats = server.SelectAllUserContentStat();
        reply.scanners = [.. records.userScannerRepository.Values.Select(scanner => scanner.ToPacket())];
        reply.battle_pivot_data = records.userBattlePivotDataRepository.FirstOrDefault()?.ToPacket();
        reply.difficulty_packets = [.. records.userStageDifficultyRepository.Select(difficulty => difficulty.ToPacket())];
    }
}

public sealed class CGetUserInfoProtocolParameter : ProtocolParameterBase<CGetUserInfoProtocolResponse>;

public sealed class CGetUserInfoProtocolResponse : InventoryResponse
{
    public string nickname = "";
    public bool is_free_nickname;
    public string photo_url = "";
    public int profile_id;
    public int level;
    public long acc_exp;
    public long min_acc_exp;
    public long max_acc_exp;
    public bool is_levelup;
    public long max_fuels;
    public int scan_more_rate;
    public int leader_level;
    public int leader_gauge;
    public bool is_leader_levelup;
    public bool is_leader_levelup_change;
    public int current_era_id;
    public int current_space_id;
    public int current_episode_id;
    public int current_stage_id;
    public CStageInfoInfoPacket[] current_stage_list = [];
    public int current_scan_id;
    public int[] space_id_list = [];
    public long current_formation_idx;
    public int fuels_charging_remaintime;
    public bool has_battleplay_data;
    public CUserFormationPacket[] formations = [];
    public CUserInfinityGadgetPacket[] infinity_gadgets = [];
    public CUserClearedStagePacket[]? cleared_stages;
    public CUserCampaignAchievePacket[] campaign_achieves = [];
    public CContentStatInfoPacket[]? content_stats;
    public CScannerListPacket[] scanners = [];
    public CBattlePivotDataParameterPacket? battle_pivot_data;
    public CStageDifficultyPacket[] difficulty_packets = [];

    public override bool IsComplete() => level > 0 && formations.All(formation => Owns(formation.heroes_idx));
}
