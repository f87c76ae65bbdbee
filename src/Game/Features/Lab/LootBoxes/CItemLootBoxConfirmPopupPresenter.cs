using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lab.LootBoxes;

/// <summary>How many boxes of which kind are to be opened, and the reward that the player chose from them.</summary>
public sealed class CItemLootBoxConfirmPopupConfig : CPopupConfig
{
    public int itemId;
    public int itemQty;

    /// <summary>The row of the chosen reward; the fields below say what that row gives.</summary>
    public int rewardId;

    public int consumId;
    public int consumQty;
    public USER_RESOURCE_TYPE_12 rewardType;
}

public interface IItemLootBoxConfirmPopupView : IPopupView
{
    string SelectedCount { set; }

    Observable<Unit> OnClickGetAsObservable();

    GridItem_LootBoxItemCell GetRewardItemCell();
}

public sealed class CItemLootBoxConfirmPopupView : FadingPopupView, IItemLootBoxConfirmPopupView
{
    [Child("trs_Reward")]
    private GridItem_LootBoxItemCell m_RewardItemCellTemplate = null!;

    [Child("txt_Times")]
    private Label m_SelectedCountText = null!;

    [Child("btn_Get")]
    private Button m_GetButton = null!;

    public string SelectedCount { set => m_SelectedCountText.Text = value; }

    public Observable<Unit> OnClickGetAsObservable() => m_GetButton.Clicked;

    public GridItem_LootBoxItemCell GetRewardItemCell() => m_RewardItemCellTemplate;
}

/// <summary>Shows the reward chosen from a loot box once more, and opens the boxes for it.</summary>
public sealed class CItemLootBoxConfirmPopupPresenter : CPopupPresenter<IItemLootBoxConfirmPopupView>
{
    public static void Open(CItemLootBoxConfirmPopupConfig config) =>
        CPopupModel.Current.Open<CItemLootBoxConfirmPopupPresenter>(PopupTag.ItemLootBoxConfirm, blockLayerUse: false, config: config);

    protected override void Init()
    {
        var config = GetConfig<CItemLootBoxConfirmPopupConfig>();

        View.SelectedCount = $"X{config.itemQty}";
        View.GetRewardItemCell().Setup((int)config.rewardType, config.consumId, config.consumQty);
        View.OnClickGetAsObservable().Subscribe(_ => Take(config).Forget()).AddTo(this);
    }

    private async Task Take(CItemLootBoxConfirmPopupConfig config)
    {
        using var busy = EventSystemScope.Lock();

        var request = new CGetLootboxRewardProtocolParameter
        {
            item_id = config.itemId,
            item_qty = config.itemQty,
            reward_id = config.rewardId,
        };

        if (await this.Send(request) is not { } reply)
            return;

        CPopupModel.Current.CloseAll();
        CItemLootBoxPopupResultPresenter.Open(reply.rewards);
    }
}
