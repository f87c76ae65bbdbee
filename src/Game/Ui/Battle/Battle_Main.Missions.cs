using Kav.Battle.Adventure;
using Kav.Sound;

namespace Kav.Ui.Battle;

// The mission lines: one with the goal of an ordinary stage, or an adventure's three, the open ones first.
public sealed partial class Battle_Main
{
    private const float ReorderSeconds = 1.5f;

    private readonly CompositeDisposable allDisposable = [];

    private Battle_MainMissionInfo trs_mission0 = null!;
    private Battle_MainMissionInfo trs_mission1 = null!;
    private Battle_MainMissionInfo trs_mission2 = null!;
    private Button btn_missionFold = null!;
    private bool isAdvMissionRevealed;
    private float? _untilReorder;

    private Battle_MainMissionInfo[] missionUIList => field ??= [trs_mission0, trs_mission1, trs_mission2];

    public void DisableMissionRewardInfoBtn() => Array.ForEach(missionUIList, line => line.itemInfoBtn.Interactable = false);

    public void RefreshMission()
    {
        _untilReorder = null;

        if (AdventureStageModel.Current is not { } adventure)
            return;

        var missions = adventure.AdventureMissions.OrderBy(mission => mission.cleared).ToList();

        allDisposable.Clear();
        btn_missionFold.SetActive(isAdvMissionRevealed);

        if (isAdvMissionRevealed)
            trs_mission0.SetRightBtnAsInfoBtn();
        else
            trs_mission0.SetRightBtnAsDropDown();

        foreach (var (index, (line, mission)) in missionUIList.Zip(missions).Index())
        {
            line.SetActive(index == 0 || isAdvMissionRevealed);
            line.InitWithAdventureStage(stageID, mission);
            mission.OnChangedObservable.Where(changed => changed.cleared).Subscribe(_ => OnMissionCleared(line)).AddTo(allDisposable);
        }
    }

    private void SetupMission()
    {
        var isAdventure = advStageID != None && AdventureStageModel.Current is not null;

        // In an adventure the lines are taken by the missions, and the goal of this fight stands above them.
        txt_goal.SetActive(isAdventure);

        if (stageID == None)
        {
            trs_mission0.InitWithTestMode();
        }
        else if (!isAdventure)
        {
            trs_mission0.InitWithNormalStage(stageID, didClearStageBefore);
        }
        else
        {
            btn_missionFold.Action = trs_mission0.missionFoldBtn.Action = ToggleMissions;
            allDisposable.AddTo(this);
            RefreshMission();
        }
    }

    private void ToggleMissions()
    {
        isAdvMissionRevealed = !isAdvMissionRevealed;
        RefreshMission();
    }

    private void OnMissionCleared(Battle_MainMissionInfo line)
    {
        line.PlayCleared();
        Sounds.Play("ui.star.1");
        _untilReorder = ReorderSeconds;
    }

    private void UpdateMissions()
    {
        if ((_untilReorder -= Time.Delta) <= 0)
            RefreshMission();
    }
}
