using Kav.Features.Lab.Rules;
using Kav.Sound;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lab.LootBoxes;

/// <summary>A kind of loot box, and what the server says that it holds.</summary>
public sealed class CItemLootBoxPopupConfig : CPopupConfig
{
    public CGetLootboxInfoProtocolResponse itemLootBoxInfo = new();
    public int itemLootBoxId;
}

/// <summary>Shows what a loot box can give, lets the player choose how many to open and for what, and opens them.</summary>
public sealed class CItemLootBoxPopupPresenter : CPopupPresenter<IItemLootBoxPopupView>
{
    private const int SparkleMilliseconds = 200;

    private readonly List<GridItem_LootBoxItemCell> _cells = [];
    private CGetLootboxInfoProtocolResponse m_CurrentItemData = null!;
    private int m_CurrentItemLootBoxId;
    private LootBoxOrder _order = null!;

    private DISABLED_STATUS_TYPE m_DisabledStatus => _order.StatusFor(CUserInfo.Instance);

    /// <summary>Asks the server what a box holds, and opens the popup on its answer.</summary>
    public static async Task Open(ILifetime opener, int itemId)
    {
        using var busy = EventSystemScope.Lock();

        if (await opener.Send(new CGetLootboxInfoProtocolParameter { item_id = itemId }) is { } reply)
            Open(new() { itemLootBoxInfo = reply, itemLootBoxId = itemId });
    }

    public static void Open(CItemLootBoxPopupConfig config) => CPopupModel.Current.Open<CItemLootBoxPopupPresenter>(
        PopupTag.ItemLootBox, PopupOptions.Additive, blockLayerUse: false, config: config);

    protected override void Init()
    {
        var config = GetConfig<CItemLootBoxPopupConfig>();

        (m_CurrentItemData, m_CurrentItemLootBoxId) = (config.itemLootBoxInfo, config.itemLootBoxId);

        if (CUserInfo.Instance.GetUserMaterialItem(m_CurrentItemLootBoxId) is not { ItemData: { } box } stack)
            return;

        _order = new LootBoxOrder(m_CurrentItemData, stack.Quantity);
        View.ShowBox(box, stack.Quantity);
        View.OnClickIncreaseAsObservable().Subscribe(_ => ChangeCount(_order.Count + 1)).AddTo(this);
        View.OnClickDecreaseAsObservable().Subscribe(_ => ChangeCount(_order.Count - 1)).AddTo(this);
        View.OnClickMaxAsObservable().Subscribe(_ => ChangeCount(LootBoxOrder.MostAtOnce)).AddTo(this);
        View.OnClickOpenAsObservable().Subscribe(_ => OpenBoxes().Forget()).AddTo(this);
        View.OnClickDisabledOpenAsObservable().Subscribe(_ => Explain()).AddTo(this);

        OnLoadList();
        UpdateBonusRewards(m_CurrentItemData.additional_rewards);
        UpdateRequiredResources();
    }

    private void OnLoadList()
    {
        View.ClearList();
        _cells.Clear();
        View.SetDescription(m_CurrentItemData.rewards.Length > 0 ? _order.Kind : LOOTBOX_TYPE.NONE);

        foreach (var reward in m_CurrentItemData.rewards)
        {
            var cell = View.InstantiateListCell();

            cell.Setup(reward.consumer_type, reward.consumer_id, reward.consumer_qty);
            cell.IsOnlySelected = _order.Kind == LOOTBOX_TYPE.ALL;
            _cells.Add(cell);

            if (_order.Kind == LOOTBOX_TYPE.SELECT)
                cell.ObserveClickCell().Subscribe(_ => Choose(cell, reward)).AddTo(cell);
        }

        if (_order.Kind is not (LOOTBOX_TYPE.ALL or LOOTBOX_TYPE.SELECT))
            UpdateRandomInfo([.. _cells]).Forget();
    }

    // Every cell starts to sparkle once, in a random order; a draw that hits a sparkling cell only costs its wait.
    private async Task UpdateRandomInfo(GridItem_LootBoxItemCell[] cells)
    {
        while (Array.Exists(cells, cell => !cell.PlayRandomEffect))
        {
            await cells[0].Delay(SparkleMilliseconds, Clock.Scaled);
            Dice.Effects.Pick(cells).PlayRandomEffect = true;
        }
    }

    private void UpdateBonusRewards(CConsumerPacket[] bonuses)
    {
        View.VisibleBonusRewards = bonuses.Length > 0;

        foreach (var bonus in bonuses)
        {
            var cell = View.InstantiateBonusListCell();

            cell.Setup(bonus.consumer_type, bonus.consumer_id, bonus.consumer_qty);
            cell.IsOnlySelected = true;
        }
    }

    private void UpdateRequiredResources()
    {
        var lacksChoice = m_DisabledStatus == DISABLED_STATUS_TYPE.SELECT;

        // As long as a choice is missing, each of them says so.
        View.UpdateButtons(canDecrease: lacksChoice || _order.Count > 1, canIncrease: lacksChoice || _order.Count < _order.Most);
        View.SelectedCount = _order.Count;
        View.PlaySelectBoxEffect = lacksChoice;
        View.DisabledOpen = m_DisabledStatus != DISABLED_STATUS_TYPE.NONE || _cells.Count == 0;
        View.VisibleRequiredResources = _order.Currency is not null;

        if (_order.Currency is not { } currency)
            return;

        View.RequiredResourcesThumbmail = RewardUtil.GetRewardThumbnail((int)currency, 0);
        View.RequiredResources = CMiscFunc.GenerateRequireResources(_order.FundsOf(CUserInfo.Instance), _order.Price, CLabUtils.ShortColor);
    }

    private void Choose(GridItem_LootBoxItemCell chosen, CLootboxRewardPacket reward)
    {
        _order.Choice = reward;
        _cells.ForEach(cell => cell.IsOnlySelected = cell == chosen);
        UpdateRequiredResources();
    }

    private void ChangeCount(int count)
    {
        if (m_DisabledStatus == DISABLED_STATUS_TYPE.SELECT)
        {
            Explain();
            return;
        }

        _order.Count = count;
        Sounds.Play("ui.notch");
        UpdateRequiredResources();
    }

    private void Explain() => Refusal.Toast(Words.Of(
        m_DisabledStatus == DISABLED_STATUS_TYPE.SELECT
            ? "SYSMSG_LOOTBOX_ITEM_DONT_OPEN_NOT_SELECT_REWARD_ITEM"
            : "SYSMSG_LOOTBOX_ITEM_DONT_OPEN_NOT_ENOUGH_PAYMENT"));

    private async Task OpenBoxes()
    {
        if (_order.Choice is { } choice)
        {
            CItemLootBoxConfirmPopupPresenter.Open(new()
            {
                itemId = m_CurrentItemLootBoxId,
                itemQty = _order.Count,
                rewardId = choice.reward_id,
                consumId = choice.consumer_id,
                consumQty = choice.consumer_qty,
                rewardType = (USER_RESOURCE_TYPE_12)choice.consumer_type,
            });

            return;
        }

        using var busy = EventSystemScope.Lock();
        var request = new CGetLootboxRewardProtocolParameter { item_id = m_CurrentItemLootBoxId, item_qty = _order.Count };

        if (await this.Send(request) is not { } reply)
            return;

        ClosePopup();
        CItemLootBoxPopupResultPresenter.Open(reply.rewards);
    }
}
