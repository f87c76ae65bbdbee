using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// Advice after a defeat, and only such as the player can follow.
public sealed partial class Battle_Result
{
    private const int TipsShown = 3;
    private const int TipsKnown = 10;

    public ScrollItemContainer<ScrollItem_toolTipItem> stm_toolTipItem = null!;

    private SceneObject trs_defeatNormal = null!;
    private Label txt_reason = null!;
    private Label txt_consolation = null!;
    private Label txt_tipsTitle = null!;
    private Label txt_ScoreBar = null!;
    private Label txt_ScoreDesc = null!;
    private Slider sld_Score = null!;

    private void ShowDefeat()
    {
        var percentLeft = Math.Max(1, (int)((1 - data.redundantScorePerc) * 100));
        trs_defeatNormal.SetActive(!data.isAdventure);
        txt_ScoreBar.Text = Words.Of("STAGE_RESULT_DEFEAT_GUIDE_PROGRESS_BAR_TEST", percentLeft);
        sld_Score.Value = data.redundantScorePerc;

        if (CampaignRoad.IsOutOfReach(data.stageID))
            ShowEndOfRoad();
        else
            ShowAdvice();
    }

    private void ShowAdvice()
    {
        txt_reason.Text = Words.Of(data.result == BATTLE_STATE_TYPE_12.DefeatTimeout ? "BATTLE_DEFEAT_TIME" : "BATTLE_DEFEAT_FALLEN");
        txt_consolation.Text = Words.Of("BATTLE_DEFEAT_SPEECH");
        txt_tipsTitle.Text = Words.Of("BATTLE_TIPS");
        Recommend(_retry);

        if (!CampaignRoad.CanSquadGrow)
        {
            txt_ScoreDesc.Text = Words.Of("BATTLE_HAND_GUIDE");
            ShowTips(Tips("BATTLE_HAND_TIP_{0}"));
            return;
        }

        var tips = Tips("IN_GAME_REWARD_TOOL_TIP_{0:00}");
        Dice.Effects.Shuffle(tips);
        txt_ScoreDesc.Text = Words.Of("STAGE_RESULT_DEFEAT_GUIDE_DESCRIPTION", data.redundantLv);
        ShowTips(tips);
    }

    private void ShowEndOfRoad()
    {
        txt_reason.Text = Words.Of("BATTLE_BEYOND_REASON");
        txt_consolation.Text = Words.Of("BATTLE_BEYOND_SPEECH");
        txt_ScoreDesc.Text = Words.Of("BATTLE_BEYOND_GUIDE");
        txt_tipsTitle.Text = Words.Of("BATTLE_BEYOND_TIPS");
        ShowTips(Tips("BATTLE_BEYOND_TIP_{0}"));
        Recommend(_exit);
    }

    private static List<string> Tips(string keyFormat) =>
        [.. Enumerable.Range(1, TipsKnown).Select(number => Words.Find(string.Format(keyFormat, number))).OfType<string>()];

    private void ShowTips(List<string> tips) => Fill(stm_toolTipItem, [.. tips.Take(TipsShown)], (row, tip) => row.txt_desc.Text = tip);

    private static void Recommend(Button way)
    {
        way.Object.Get<Image>()!.Show("btn/gold");
        way.Label!.Color = Theme.Current.Color("ink");
    }
}
