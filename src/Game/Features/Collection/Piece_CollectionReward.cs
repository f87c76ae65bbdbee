namespace Kav.Features.Collection;

public sealed class Data_PieceCollectionReward : ISetData
{
    /// <summary>How many zones have the medal.</summary>
    public int collectCount;

    public int scanId;
    public int rewardId;
    public int rewardType;
    public string rewardName = "";
    public string thumbnailUrl = "";
    public string desc = "";
    public int itemId;
    public int itemCount;
    public Action? collectAction;
}

/// <summary>The body of the dialog that says what a medal reward is and how far off it is.</summary>
public sealed class Piece_CollectionReward : UiPiece
{
    public const string Key = "piece_collectionreward";

    /// <summary>Reward types below this are resources, of which only fuel is ever given.</summary>
    public const int FirstItemType = 100;

    private Image sp_CollectionBattery = null!;
    private Image tex_Item_Reward = null!;
    private Label txt_RewardName = null!;
    private Label txt_RewardCount = null!;
    private Label txt_Grade = null!;
    private Label txt_Type_Gear = null!;
    private Label txt_About = null!;
    private Label txt_Stat_01 = null!;
    private Label txt_Number_01 = null!;
    private Label txt_Stat_02 = null!;
    private Label txt_Number_02 = null!;
    private Label txt_Subtitle2 = null!;
    private Label txt_Notice_1 = null!;
    private Label txt_Notice_2 = null!;
    private Label txt_Notice_3 = null!;
    private SceneObject trs_DescType1 = null!;
    private SceneObject trs_DescType2 = null!;
    private List<Graphic> m_GradeTinted = null!;

    public static string GetFunctionFactorNm(string key) => RewardUtil.GetFunctionFactorNm(key);

    public override void SetData(ISetData data)
    {
        var reward = (Data_PieceCollectionReward)data;
        var (isItem, isFull) = (reward.rewardType >= FirstItemType, reward.collectCount >= CCollectionZone.Count);
        var item = isItem ? Tables.ItemData2Table[reward.itemId] : null;
        var tint = Theme.Current.Color(item?.grade.Word() ?? "line");

        tex_Item_Reward.Object.SetActive(isItem);
        trs_DescType1.SetActive(item is not null);
        sp_CollectionBattery.Object.SetActive(!isItem);
        trs_DescType2.SetActive(!isItem);
        m_GradeTinted.ForEach(graphic => graphic.Color = tint.WithAlpha(graphic.Alpha));

        if (isItem)
            ShowItem(reward, item);
        else
            ShowFuel(reward);

        txt_RewardCount.SetAmount(reward.itemCount);
        txt_Notice_1.Text =
            Words.With("SCAN_COLLECTION1_ITEMPOPUP_DES1", "{current}", "{require}", reward.collectCount, CCollectionZone.Count);
        txt_Notice_1.Object.SetActive(!isFull);
        txt_Notice_2.Object.SetActive(isFull);
    }

    public void ResetDesc()
    {
        ShowStat(txt_Stat_01, txt_Number_01, null);
        ShowStat(txt_Stat_02, txt_Number_02, null);
    }

    private static void ShowStat(Label name, Label number, ItemStatOperation2TableData? stat)
    {
        name.Object.Parent!.SetActive(stat is not null);
        (name.Text, number.Text) = stat is null ? ("", "") : (GetFunctionFactorNm(stat.function_factor), StatLines.Value(stat));
    }

    private void ShowFuel(Data_PieceCollectionReward reward)
    {
        txt_Subtitle2.Text = Words.Of("ASSET_FUEL_NAME");
        (txt_RewardName.Text, txt_Notice_3.Text) = ($"<color=#FFFFFF>{txt_Subtitle2.Text}</color>", Words.Of("ASSET_FUEL_DESC"));
        sp_CollectionBattery.Picture = RewardUtil.GetRewardThumbnail(reward.rewardType, 0);
    }

    /// <param name="item">An item that the tables lack shows only its name and picture.</param>
    private void ShowItem(Data_PieceCollectionReward reward, ItemData2TableData? item)
    {
        tex_Item_Reward.Picture = UiUtil.LoadItemThumbnail(reward.thumbnailUrl);
        txt_RewardName.Text = reward.rewardName;
        ResetDesc();

        if (item is null)
            return;

        txt_RewardName.Text = $"<color={CLabUtils.GetGradeColor(item.grade)}>{reward.rewardName}</color>";
        txt_Grade.Text = CLabUtils.GetGradeColorText(item.grade);
        (txt_Type_Gear.Text, txt_About.Text) = (CLabUtils.GetItemKindString(item.category), item.description);

        foreach (var (index, stat) in Tables.ItemStatOperation2Table.Values.Where(row => row.parent_id == item.id).Index())
            ShowStat(index == 0 ? txt_Stat_01 : txt_Stat_02, index == 0 ? txt_Number_01 : txt_Number_02, stat);
    }
}
