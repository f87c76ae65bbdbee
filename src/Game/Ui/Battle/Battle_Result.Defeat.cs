using Kav.Battle.Scene;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// After a defeat: how near it was, how many levels the squad lacks, and three tips.
public sealed partial class Battle_Result
{
    private const int TipsShown = 3;
    private const int TipsKnown = 10;

    public ScrollItemContainer<ScrollItem_toolTipItem> stm_toolTipItem = null!;

    private SceneObject trs_defeatNormal = null!;
    private SceneObject trs_defeatEpic = null!;
    private SceneObject trs_missionLeftPanel_Defeat = null!;
    private SceneObject trs_loseChar = null!;
    private Label txt_reason = null!;
    private Label txt_ScoreBar = null!;
    private Label txt_ScoreDesc = null!;
    private Label txt_tips = null!;
    private Slider sld_Score = null!;

    private void ShowDefeat()
    {
        var percentLeft = Math.Max(1, (int)((1 - data.redundantScorePerc) * 100));
        var tips = Enumerable.Range(1, TipsKnown).Select(number => Words.Find($"IN_GAME_REWARD_TOOL_TIP_{number:00}"))
            .OfType<string>().ToList();

        trs_defeatNormal.SetActive(!data.isAdventure);
        trs_defeatEpic.SetActive(data.isAdventure);
        txt_reason.Text = Words.Of(data.result == BATTLE_STATE_TYPE_12.DefeatTimeout ? "BATTLE_DEFEAT_TIME" : "BATTLE_DEFEAT_FALLEN");
        txt_ScoreBar.Text = Words.Of("STAGE_RESULT_DEFEAT_GUIDE_PROGRESS_BAR_TEST", percentLeft);
        txt_ScoreDesc.Text = Words.Of("STAGE_RESULT_DEFEAT_GUIDE_DESCRIPTION", data.redundantLv);
        sld_Score.Value = data.redundantScorePerc;

        Dice.Effects.Shuffle(tips);
        Fill(stm_toolTipItem, [.. tips.Take(TipsShown)], (row, tip) => row.txt_desc.Text = tip);
    }
}
