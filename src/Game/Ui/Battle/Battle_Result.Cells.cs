using Kav.Features.Popups;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

public sealed partial class Battle_Result
{
    private sealed class ScrollItem_starItem : ScrollItemBase
    {
        private const float MiddleSize = 168;

        private SceneObject trs_root = null!;
        private Image sp_on = null!;
        private Image sp_off = null!;

        public void Show(Feat feat)
        {
            sp_on.Show(feat.Mark);
            feat.ShowUnearned(sp_off);

            if (feat.Number == 2)
                transform.Size = new Vector2(MiddleSize);
        }

        public void Light() => trs_root.SetActive(true);
    }

    private sealed class ScrollItem_normalMissionItem : ScrollItemBase
    {
        private Image sp_mark = null!;
        private Label txt_name = null!;
        private SceneObject sp_check = null!;

        public void Show(Feat feat)
        {
            txt_name.Text = feat.Text;
            feat.ShowUnearned(sp_mark);
        }

        public void Light(Feat feat)
        {
            sp_mark.Show(feat.Mark);
            sp_mark.Color = Color.White;
            sp_check.SetActive(!feat.WasDoneBefore);
            txt_name.Color = Theme.Current.Color("text");
            gameObject.Get<UiClips>()!.Play(ClipSet.Hit);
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
            txt_itemCnt.Text = isActor ? "" : $"{reward.qty:N0}";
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
            txt_itemName.Text = item?.name ?? NameOf(reward.rewardType);
            _grade = item is { grade: not ITEM_GRADE_TYPE.NONE } ? item.grade.Word() : "rare";
        }

        private static string NameOf(USER_RESOURCE_TYPE_12 type) =>
            Words.Find($"BATTLE_REWARD_{type}") ?? ResourceBundle.GetRewardName(type);
    }

    public sealed class ScrollItem_toolTipItem : ScrollItemBase
    {
        public Label txt_desc = null!;
    }
}
