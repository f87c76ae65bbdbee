using Engine.Animation;

namespace Kav.Features.Popups;

public sealed class Data_PopupItemRewardInfo : ISetData
{
    public USER_RESOURCE_TYPE_12 rewardType;
    public int uid;
    public int qty;
}

/// <summary>Says what a reward is: the grade and stats of an item, the use of anything else.</summary>
public sealed class Popup_ItemRewardInfo : AnimatedPopup
{
    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private UiRect trs_Panel = null!;
    private Image sp_RewardIcon = null!;
    private Image sp_GradeMark = null!;
    private Label txt_Count = null!;
    private Label txt_RewardName = null!;
    private UiRect trs_Grade = null!;
    private Label txt_Grade = null!;
    private Label txt_Type = null!;
    private UiRect trs_GearStats = null!;
    private Label txt_GearDesc = null!;
    private UiRect trs_MiscInfo = null!;
    private Label txt_MiscDesc = null!;
    private Label txt_ItemCnt = null!;
    private List<Graphic> m_GradeTinted = null!;

    [Child("grp_Stat")]
    private Dictionary<int, Group_Stat> dic_Stat = null!;

    protected override Animator popupAnimator => trs_Panel.Object.Get<Animator>()!;

    protected override string AppearState => "appear_01";

    public static Popup_ItemRewardInfo Open(USER_RESOURCE_TYPE_12 rewardType, int uid, int qty) =>
        UiManager.Instance.OpenPopup<Popup_ItemRewardInfo>(new Data_PopupItemRewardInfo { rewardType = rewardType, uid = uid, qty = qty });

    public override void SetData(ISetData data)
    {
        var reward = (Data_PopupItemRewardInfo)data;
        var item = Tables.ItemData2Table[RewardUtil.ConvertRewardUID((int)reward.rewardType, reward.uid)];
        var gear = reward.rewardType is USER_RESOURCE_TYPE_12.PersonaPieces or USER_RESOURCE_TYPE_12.LootBox ? null : item;
        var tint = Theme.Current.Color(gear?.grade.Word() ?? "line");

        foreach (var part in new Component[] { trs_GearStats, sp_GradeMark, trs_Grade })
            part.Object.SetActive(gear is not null);

        trs_MiscInfo.Object.SetActive(gear is null);
        m_GradeTinted.ForEach(graphic => graphic.Color = tint.WithAlpha(graphic.Alpha));
        RewardUtil.SetRewardInfo(sp_RewardIcon, txt_Count, (int)reward.rewardType, reward.uid, reward.qty);
        txt_ItemCnt.SetAmount(reward.qty);
        (txt_Type.Text, txt_RewardName.Color) = (CLabUtils.GetItemKindString(default), Theme.Current.Color("text"));

        if (gear is not null)
            ShowGear(gear, tint);
        else if (reward.rewardType == USER_RESOURCE_TYPE_12.Hero)
            ShowNewcomer(reward.uid);
        else
            ShowOther(reward, item);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = Close;
    }

    private void ShowOther(Data_PopupItemRewardInfo reward, ItemData2TableData? item)
    {
        txt_RewardName.Text = item?.name ?? ResourceBundle.GetRewardName(reward.rewardType);
        txt_MiscDesc.Text = item?.description ?? ResourceBundle.GetRewardDescription(reward.rewardType);
    }

    // A persona who joins the crew is shown among the heroes.
    private void ShowNewcomer(int actorId)
    {
        var hero = Tables.HeroBasicTable[actorId];
        var actor = hero ?? Tables.PersonaBasicTable[actorId];

        txt_Type.Text = Words.Of(hero is null ? "ACQUIRED_PERSONA" : "ACQUIRED_HERO");
        txt_RewardName.Text = actor?.name ?? Words.Of("ACQUIRED_UNKNOWN");
        txt_MiscDesc.Text = Words.Of(hero is null ? "REWARD_INFO_PERSONA" : "REWARD_INFO_HERO", txt_RewardName.Text);
    }

    private void ShowGear(ItemData2TableData gear, Color tint)
    {
        var stats = Tables.ItemStatOperation2Table.Values.Where(row => row.parent_id == gear.id).ToList();

        sp_GradeMark.Picture = RewardUtil.GetGearGradeMark(gear.grade);
        txt_RewardName.Color = txt_Grade.Color = tint;
        (txt_RewardName.Text, txt_GearDesc.Text, txt_Grade.Text) = (gear.name, gear.description, $"{gear.grade}");

        // Materials and boxes are items too, but are neither worn nor levelled.
        if (gear.category is >= ITEM_MOUNT_CATEGORY_TYPE.WEAPON and <= ITEM_MOUNT_CATEGORY_TYPE.ARTEFACT)
            (txt_Type.Text, txt_Count.Text) = (CLabUtils.GetItemKindString(gear.category), $"{Words.Of("COMMON_LV_TEXT")}{gear.level}");

        foreach (var (index, line) in dic_Stat)
            line.Show(stats.ElementAtOrDefault(index));
    }

    /// <summary>One line of stats.</summary>
    public sealed class Group_Stat
    {
        public Label txt_Stat = null!;
        public Label txt_Number = null!;

        public void Show(ItemStatOperation2TableData? stat)
        {
            txt_Stat.Object.Parent!.SetActive(stat is not null);

            if (stat is not null)
                (txt_Stat.Text, txt_Number.Text) = (RewardUtil.GetFunctionFactorNm(stat.function_factor), StatLines.Value(stat));
        }
    }
}
