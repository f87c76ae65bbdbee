using Engine.Hosting;
using Kav.Battle.Adventure;
using Kav.Features.Campaign;

namespace Game.Tests.Campaign;

// Whole stages and planets.
public sealed partial class CampaignPlayer
{
    /// <summary>Every stage and node that has been won.</summary>
    public HashSet<int> Won { get; } = [];

    /// <summary>From the map into a stage and back. In an adventure it takes the same side at every fork.</summary>
    /// <exception cref="InvalidOperationException">The map does not show the win, or still has something to play.</exception>
    public void Play(int stageId, int way = 0)
    {
        Enter(stageId);

        for (; ; TakeWay(way))
        {
            Won.Add(AdventureStageModel.Current?.CurrentAdvStageId ?? stageId);
            AwaitFight();

            // What a real fight would have earned, since a special stage can wait behind such a mission.
            if (AdventureStageModel.Current?.AdventureMissions.FirstOrDefault(IsHunt) is { mission: var hunt })
                Battle.MonsterDeathDic[hunt.uid] = hunt.num;

            Finish();

            if (Sees("battle_result"))
                break;
        }

        LeaveResult();
        Map.MoveToScrollCustomPosition(stageId, 0);
        Pilot.Run(0.5f);

        var marks = Sight.All($"trs_stage_{Planet.CampaignStages.IndexOf(stageId) + 1}/trs_Grade").SelectMany(grade => grade.Tree())
            .Count(mark => mark.Name.StartsWith("sp_Mark", StringComparison.Ordinal) && mark.ActiveSelf);

        if (marks == 0 || marks != CCampaignUtils.GradeOf(stageId))
            throw new InvalidOperationException($"Stage {stageId} shows {marks} marks for a grade of {CCampaignUtils.GradeOf(stageId)}.");

        if (CConfirmationManager.Instance.GetConfirmationByType($"{CONFIRMATION_TYPE.CAMPAIGN_STAGE_RELATED_OBJECT}") is { } left)
            throw new InvalidOperationException($"{left} has not been played.");

        static bool IsHunt(AdvStageMissionInfo info) => info.mission.clear_condition == ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS;
    }

    /// <summary>Wins whatever opens on this planet, and each adventure by both sides.</summary>
    public void PlayPlanet()
    {
        while (Planet.CampaignStages.Values.FirstOrDefault(stage => stage.state == CampaignStageInfo.BlockState.ON) is { } open)
        {
            Play(open.stageId);

            if (open.isAdventure)
                Play(open.stageId, way: 1);
        }
    }
}
