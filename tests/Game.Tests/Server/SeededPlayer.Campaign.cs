/*
 * Holds the seeded player's moves for battles, adventures, idle time, profile and mail. Play picks
 * a move by dice, and the move sends its requests through Send, which compares the client with a
 * fresh login after each one. A change that the client does not take over by itself therefore has
 * to be made in the callback or just before the request, or the comparison throws. Choices come
 * from _dice, so a seed repeats its run.
 */
using Kav;

namespace Game.Tests.Server;

public sealed partial class SeededPlayer
{
    private const int Defeat = 8;

    /// <summary>
    /// A stage counts if its space is open or it was cleared before, and its predecessors allow it.
    /// Ids of zero or less stand for no predecessor, and one cleared predecessor is enough: [0, 0]
    /// is open at once, [12, 15] needs either 12 or 15.
    /// </summary>
    private static IEnumerable<CampaignStage13Data> Reachable => Tables.CampaignStageTable13.Values
        .Where(stage => User.SpaceIdList.Contains(stage.space_id) || User.HasUserClearedStage(stage.stage_id))
        .Where(stage => stage.before_id.All(before => before <= 0) || stage.before_id.Any(User.HasUserClearedStage));

    private void Fight()
    {
        // A stage that maps to another id for battle is fought node by node in Adventure, so only
        // those that map to themselves stay here.
        var plain = Reachable.Where(stage => User.GetStageIdForBattle(stage.stage_id) == stage.stage_id).ToList();
        // Each uncleared stage in table order is taken with a chance of 0.7, so the first gets 70
        // percent and the second 21. If all are passed over or none is left, any plain stage will
        // do, cleared ones included.
        var stageId = (plain.Find(stage => !User.HasUserClearedStage(stage.stage_id) && _dice.Chance(0.7)) ?? Any(plain)).stage_id;
        var squad = Some(User.UserHeroes.Where(hero => hero.HasPersona).Select(hero => hero.HeroIdx), 5);
        var isWin = _dice.Chance(0.85);
        var isScored = isWin && !Tables.ConfigTable12.Data.tutorial_stage_list.Contains(stageId);
        var pivot = new CBattlePivotDataParameterPacket { stage_id = stageId, pivot_row_atk = 1.5f, pivot_row_def = 2, pivot_row_acc = 3 };

        // The 2 sent and the NORMAL stored must mean the same difficulty, since Send compares both
        // sides right after the callback.
        if (User.GetStageDifficulty(stageId) is null)
            Send(new CApplyStageDifficultyProtocolParameter { stage_id = stageId, difficulty = 2 },
                _ => User.AddStageDifficultyData(stageId, STAGE_DIFFICULTY.NORMAL));

        // The formation has five places, so a squad of three is filled up with two zeros.
        Send(new CApplyFormationProtocolParameter
        {
            formation_idx = User.CurrentFormationIdx,
            heroes_idx = [.. squad, .. new long[5 - squad.Length]],
        });
        Send(new CReportStartBattleProtocolParameter { stage_id = stageId });

        // Goes between the two reports: the server learns the pivot only from the end report, so
        // storing it earlier would fail the comparison after the start report, and storing it
        // later the one after the end.
        if (isScored)
            User.UpdateBattlePivotData(stageId, pivot);

        Send(new CReportEndBattleProtocolParameter
        {
            stage_id = stageId,
            result = isWin ? CReportEndBattleProtocolParameter.Win : Defeat,
            clear_lv = _dice.Range(1, 4),
            battle_score = _dice.Range(1, 5000),
            battle_pivot_data_info = isScored ? pivot : null,
        });

        // Read again after the battle, which may have just reached the goal. The claim is sent
        // only in status 1.
        if (User.GetUserClearedStage(stageId) is { GoalRewardStatus: 1 })
            Send(new CCollectGoalRewardProtocolParameter { stage_id = stageId });
    }

    private void Adventure()
    {
        // The lookup finds no adventure node for plain stages, and OfType drops those nulls.
        var starts = Reachable.Select(stage => Tables.CampaignAdvStageTable13[User.GetStageIdForBattle(stage.stage_id)])
            .OfType<CampaignAdvStage13Data>().ToList();

        if (starts.Count == 0)
            return;

        var node = Any(starts);
        var prey = Tables.CampaignAdvStageMissionTable13.FindByStageId(node.stage_id).Select(mission => mission.uid);

        // The fight comes before the test for FINISH, so the last node is fought too. A defeat
        // ends the walk at once.
        while (FightNode(node.adv_stage_id, prey) && node.adv_type != CAMPAIGN_ADV_STAGE_TYPE_13.FINISH)
        {
            Send(new CBattlePlaySaveProtocolParameter { save_data = $"{node.adv_stage_id}" });
            // Loading must bring back the node id saved a moment ago, as a player resuming the
            // adventure would need.
            Send(new CBattlePlayLoadProtocolParameter(),
                reply => Require(reply.save_data == $"{node.adv_stage_id}", "another adventure came back"));
            node = Tables.CampaignAdvStageTable13.Require(Any(node.next_id));
        }

        // Runs after victory and defeat alike, so no finished adventure stays saved.
        Send(new CBattlePlayResetProtocolParameter());
        Send(new CGetStageMissionProtocolParameter { stage_id = node.stage_id });
    }

    /// <summary>
    /// Returns the outcome rolled here, not anything read from the replies. Kills are reported in a
    /// defeat as well.
    /// </summary>
    private bool FightNode(int nodeId, IEnumerable<int> prey)
    {
        var isWin = _dice.Chance(0.9);
        Send(new CReportStartBattleProtocolParameter { stage_id = nodeId });

        Send(new CReportEndBattleProtocolParameter
        {
            stage_id = nodeId,
            result = isWin ? CReportEndBattleProtocolParameter.Win : Defeat,
            stage_remaintime = _dice.Range(100, 300),
            killed_monsters =
                [.. prey.Select(monster => new CBattleKilledMonstersPacket { monster_id = monster, count = _dice.Range(0, 3) })],
        });

        return isWin;
    }

    private void Idle()
    {
        // The clock moves first and the fuel count follows directly, so the client catches up on
        // recharged fuel before the other requests are compared.
        game.Calendar.Advance(TimeSpan.FromMinutes(_dice.Range(1, 400)));
        Send(new CGetFuelsCountProtocolParameter());
        Send(new CContentsOpenProtocolParameter { content_id = _dice.Range(1, 11) });
        Send(new CSetContentStatProtocolParameter { content_id = _dice.Range(1, 11), is_exposed = true });

        // Refresh rereads the inventory and demands that it grew by exactly these gifts. A refusal
        // skips the callback, so nothing is expected then.
        Send(new CAttendanceProtocolParameter(), reply =>
            Refresh(reply.login_bonus_rewards.Select(gift => new MockChangedResource(gift.item!.consumer_type, gift.item.consumer_qty))));

        if (_dice.Chance(0.3))
            TendProfile();
    }

    private void TendProfile()
    {
        Send(new CSetProfileImgProtocolParameter { profile_id = Any(Tables.HeroBasicTable.Keys) },
            reply => User.SetUserPhoto(reply.profile_id));
        Send(new CGetBattleSquadListProtocolParameter(), reply => Require(reply.squad_list.Length <= 10, "more than ten best squads"));
        Send(new CGetClearedStagesProtocolParameter { space_id = User.CurrentSpaceId });

        // The names include an empty one, quotes with braces and Korean script, to try refusal,
        // escaping and formatting.
        Send(new CSetNicknameProtocolParameter { nickname = Any<string>(["", "Wick", "\"Ash\" {0}", "불씨"]) }, reply =>
        {
            (User.Nickname, User.IsFreeNickname) = (reply.nickname, reply.is_free_nickname);
            User.SetFuels(reply.fuels);
        });
    }

    private void ReadMail()
    {
        Send(new CGetLobbyInfoProtocolParameter());
        var mailId = Any(Send(new CGetMailListProtocolParameter())!.mails).id;

        // Marking a mail as read moves no goods, while taking its items must show up in the
        // inventory exactly as announced.
        if (_dice.Chance(0.3))
            Send(new CSetMailReadProtocolParameter { mail_id = mailId });
        else
            Send(new CGetMailItemProtocolParameter { mail_id = mailId },
                reply => Refresh(reply.mail_items.Select(item => new MockChangedResource(item.consumer_type, item.consumer_qty))));
    }
}
