using Kav.Features.Popups;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

public sealed partial class Battle_Result
{
    private const float MiddleSize = 168;

    private static string GradeOf(int missionIndex) => missionIndex switch { 1 => "B", 2 => "A", _ => "S" };

    internal static string NameOf(USER_RESOURCE_TYPE_12 type, int uid) =>
        Tables.ItemData2Table[uid]?.name ?? Words.Find($"BATTLE_REWARD_{type}") ?? ResourceBundle.GetRewardName(type);

    private class ScrollItem_starItem : ScrollItemBase
    {
        /// <summary>What the reveal lights.</summary>
        public SceneObject trs_root = null!;

        public virtual void Show(int number)
        {
            if (number == 2)
                transform.Size = new Vector2(MiddleSize);
        }
    }

    private sealed class ScrollItem_trophyItem : ScrollItem_starItem
    {
        private Image sp_on = null!;
        private Image sp_off = null!;
        private Label txt_trophyAlphabet = null!;

        public override void Show(int number)
        {
            sp_on.Show(TrophyOf(number));
            sp_off.Show(TrophyOf(number));
            txt_trophyAlphabet.Text = GradeOf(number);
        }
    }

    /// <summary>A line that tells what was asked, bright if it was done.</summary>
    private abstract class FeatLine : ScrollItemBase
    {
        protected SceneObject sp_check = null!;

        private Label txt_name = null!;
        private Label txt_failedName = null!;

        protected void ShowName(string text, bool isDone)
        {
            txt_name.Text = txt_failedName.Text = text;
            txt_name.SetActive(isDone);
            txt_failedName.SetActive(!isDone);
        }
    }

    private sealed class ScrollItem_normalMissionItem : FeatLine
    {
        private SceneObject trs_off_star_root = null!;
        private SceneObject trs_on_star_root = null!;

        public void Show(int stars, string text, bool isEarned, bool isNew)
        {
            ShowName(text, isEarned);
            sp_check.SetActive(isEarned && isNew);
            trs_on_star_root.SetActive(isEarned);

            foreach (var (index, star) in trs_on_star_root.Children.Index().Concat(trs_off_star_root.Children.Index()))
                star.SetActive(index < stars);
        }
    }

    private sealed class ScrollItem_advMissionItem : FeatLine
    {
        public Button btn_info = null!;

        private SceneObject trs_new = null!;
        private Image trs_trophy = null!;
        private Image sp_off = null!;
        private Label txt_grade = null!;
        private Label txt_cnt = null!;

        public void Show(Data_BattleResult.MissionData mission, string text)
        {
            ShowName(text, mission.isCleared);
            sp_check.SetActive(mission is { isCleared: true, isBeforeCleared: true });
            trs_new.SetActive(mission.DidClearedFirstTime);
            sp_off.Show(TrophyOf(mission.idx));
            trs_trophy.Show(TrophyOf(mission.idx));
            trs_trophy.SetActive(mission.isCleared);
            txt_grade.Text = GradeOf(mission.idx);
            txt_cnt.SetActive(mission.showCnt);
            txt_cnt.Text = $"({(mission.isCleared ? mission.totalCnt : mission.cnt)}/{mission.totalCnt})";
        }
    }

    private sealed class ScrollItem_itemInfo : ScrollItemBase
    {
        private Image sp_itemImg = null!;
        private Label txt_itemCnt = null!;
        private Label txt_itemName = null!;
        private Label txt_itemDesc = null!;

        public void Show(CampaignStageReward13Data reward)
        {
            var (type, uid) = (reward.reward_type, reward.reward_uid);

            RewardUtil.SetRewardInfo(sp_itemImg, txt_itemCnt, (int)type, uid, reward.qty);
            txt_itemName.Text = (Tables.HeroBasicTable[uid] ?? Tables.PersonaBasicTable[uid])?.name ?? NameOf(type, uid);
            txt_itemDesc.Text = Tables.ItemData2Table[uid]?.description ?? ResourceBundle.GetRewardDescription(type);
        }
    }

    private sealed class ScrollItem_rewardItem : ScrollItemBase
    {
        private SceneObject trs_root = null!;
        private SceneObject trs_new = null!;
        private Button btn_info = null!;
        private Image sp_item = null!;
        private Image tex_actor = null!;
        private Image sp_glow = null!;
        private Image sp_grade = null!;
        private Label txt_itemCnt = null!;
        private Label txt_itemName = null!;
        private Label txt_totalCnt = null!;
        private string _grade = "";

        public void Show(Data_BattleResult.RewardData reward)
        {
            var isActor = reward.rewardType == USER_RESOURCE_TYPE_12.Hero;
            var total = CUserInfo.Instance.GetUserResource(reward.rewardType, reward.uid);

            trs_new.SetActive(isActor);
            btn_info.TakesTouches = !isActor;
            btn_info.Action = () => Popup_ItemRewardInfo.Open(reward.rewardType, reward.uid, (int)reward.qty);
            sp_item.Object.SetActive(!isActor);
            txt_itemCnt.Text = isActor ? "" : FormatNumberInThreeDot(reward.qty);
            txt_totalCnt.Text = total < 0 ? "" : Words.Of("BATTLE_OWNED", total);

            if (isActor)
                ShowActor(reward.uid);
            else
                ShowThing(reward);

            sp_glow.Color = sp_grade.Color = Theme.Current.Color(_grade);
        }

        /// <summary>Answers the sound that goes with it.</summary>
        public string Light()
        {
            trs_root.SetActive(true);
            return $"reward.{_grade}";
        }

        private void ShowActor(int id)
        {
            var (actor, kind) = Tables.HeroBasicTable[id] is { } hero ? (hero, "hero") : (Tables.PersonaBasicTable.Require(id), "persona");
            tex_actor.Show($"{kind}/{actor.icon}");
            (txt_itemName.Text, txt_totalCnt.Text) = (actor.name, Words.Of($"BATTLE_NEW_{kind.ToUpperInvariant()}"));
            _grade = "legendary";
        }

        private void ShowThing(Data_BattleResult.RewardData reward)
        {
            var item = Tables.ItemData2Table[reward.uid];
            sp_item.Picture = RewardUtil.GetRewardThumbnail((int)reward.rewardType, reward.uid);
            txt_itemName.Text = NameOf(reward.rewardType, reward.uid);
            _grade = item is { grade: not ITEM_GRADE_TYPE.NONE } ? item.grade.Word() : "rare";
        }
    }

    public sealed class ScrollItem_toolTipItem : ScrollItemBase
    {
        public Label txt_desc = null!;
    }
}
