namespace Kav.Ui.Hud;

/// <summary>The two faces of a reward cell.</summary>
public enum LOOTBOX_REWARD_ITEM_TYPE
{
    NONE = 0,
    ITEM = 1,
    GEAR = 2,
}

/// <summary>One thing that a loot box or a letter holds, with its name. It is framed if chosen, and sparkles if it may be drawn.</summary>
public sealed class GridItem_LootBoxItemCell : UiBase
{
    private Button btn_Item = null!;
    private Label txt_Name = null!;

    [Child("trs_ItemFace")]
    private GridItem_ItemLootBoxResourceCell m_ItemCell = null!;

    [Child("trs_GearFace")]
    private GridItem_ItemLootBoxGearCell m_GearCell = null!;

    [Child("sp_Select")]
    private SceneObject m_SelectUI = null!;

    [Child("trs_Sparkle")]
    private SceneObject m_RandomAnimation = null!;

    public LOOTBOX_REWARD_ITEM_TYPE GetRewardItemType { get; private set; }

    public bool IsOnlySelected { get => m_SelectUI.ActiveSelf; set => m_SelectUI.SetActive(value); }

    public bool PlayRandomEffect { get => m_RandomAnimation.ActiveSelf; set => m_RandomAnimation.SetActive(value); }

    public Observable<Unit> ObserveClickCell() => btn_Item.Waken();

    /// <summary>Shows a reward with the face that fits its type.</summary>
    public void Setup(int consumerType, int consumerId, int consumerQty)
    {
        var type = (USER_RESOURCE_TYPE_12)consumerType;
        var face = type == USER_RESOURCE_TYPE_12.HeroGear ? LOOTBOX_REWARD_ITEM_TYPE.GEAR : LOOTBOX_REWARD_ITEM_TYPE.ITEM;

        Setup(face, type, consumerId, consumerQty);
    }

    public void Setup(LOOTBOX_REWARD_ITEM_TYPE itemType, USER_RESOURCE_TYPE_12 consumerType, int consumerId, int consumerQty)
    {
        var isGear = itemType == LOOTBOX_REWARD_ITEM_TYPE.GEAR;
        var item = Tables.ItemData2Table[RewardUtil.ConvertRewardUID((int)consumerType, consumerId)];

        GetRewardItemType = isGear ? LOOTBOX_REWARD_ITEM_TYPE.GEAR : LOOTBOX_REWARD_ITEM_TYPE.ITEM;
        m_GearCell.SetActive(isGear);
        m_ItemCell.SetActive(!isGear);
        txt_Name.Text = item?.name ?? HeroName() ?? ResourceBundle.GetRewardName(consumerType);

        if (isGear)
            m_GearCell.Setup(consumerId, consumerQty);
        else
            m_ItemCell.SetupItem(consumerType, consumerId, consumerQty);

        string? HeroName() => consumerType == USER_RESOURCE_TYPE_12.Hero ? Tables.HeroBasicTable[consumerId]?.name : null;
    }
}

/// <summary>The face of a reward that is hero gear, on the ground of its grade.</summary>
public sealed class GridItem_ItemLootBoxGearCell : GradedCell
{
    private Label txt_ItemCount = null!;

    public void Setup(int hgearId, int quantity)
    {
        ShowItem(ItemLook.RowOf(hgearId));
        txt_ItemCount.SetAmount(quantity);
    }
}

/// <summary>The face of a reward that is a resource or a material.</summary>
public sealed partial class GridItem_ItemLootBoxResourceCell : UiBase
{
    private Image sp_Glow = null!;
    private Image sp_Frame = null!;
    private Image sp_Thumbnail = null!;
    private Label txt_ItemCount = null!;

    public void SetupItem(USER_RESOURCE_TYPE_12 rewardType, int itemId, int quantity)
    {
        var item = Tables.ItemData2Table[RewardUtil.ConvertRewardUID((int)rewardType, itemId)];

        sp_Glow.Color = sp_Frame.Color = item is null ? Theme.Current.Color("line") : ItemLook.Of(item).Color;
        sp_Thumbnail.Picture = RewardUtil.GetRewardThumbnail((int)rewardType, itemId);
        txt_ItemCount.SetAmount(quantity);
    }
}
