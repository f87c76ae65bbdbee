/*
 * Shows one medal reward and lets the player claim it when enough zones have the medal. SetData
 * must run first: it keeps the reward that GetDesc and Collect read, and switches between the
 * notice with an Ok button and the notice with a Collect button. A successful claim notifies the
 * open collection map and closes the popup.
 */
using Kav.Features.Collection;

namespace Kav.Features.Classic.Collection;

/// <summary>An item that medals earn, and how far the player is from it.</summary>
public sealed class Data_PopupCollect1 : ISetData
{
    /// <summary>How many zones have the medal.</summary>
    public int collectCount;

    public int scanId;
    public int rewardId;
    public string rewardName = "";
    public string thumbnailUrl = "";
    public string desc = "";
    public int itemId;
}

/// <summary>A medal reward as a popup of its own, which claims it once all zones have the medal.</summary>
public sealed class Popup_Collect1 : UiPopup
{
    /// <summary>
    /// GetDesc ends each stat line with this mark, and SetData turns it into a real line break for
    /// the label.
    /// </summary>
    private const string LineBreak = "<br>";

    private Button btn_Background = null!;
    private Image tex_Item_Reward = null!;
    private Label txt_RewardCount = null!;
    private Label txt_RewardName = null!;
    private Label txt_Reward_Description = null!;
    private Label txt_Notice_1 = null!;
    private SceneObject txt_Notice_2 = null!;
    private Button btn_Ok = null!;
    private Button btn_Collect = null!;
    private Button btn_Close = null!;
    /// <summary>
    /// Starts as an empty reward rather than null, so the methods that read it have an object even
    /// before SetData.
    /// </summary>
    private Data_PopupCollect1 _reward = new();

    public static string GetFunctionFactorNm(string key) => RewardUtil.GetFunctionFactorNm(key);

    public override void SetData(ISetData data)
    {
        _reward = (Data_PopupCollect1)data;
        // Reaching the number of zones exactly already counts as full; one zone short still shows
        // the Ok button and the progress notice.
        var (count, isFull) = (_reward.collectCount, _reward.collectCount >= CCollectionZone.Count);

        // The grade that colours the name comes from the item table; an item that is not in it
        // keeps its plain name.
        txt_RewardName.Text = Tables.ItemData2Table[_reward.itemId] is { } item
            ? $"<color={CLabUtils.GetGradeColor(item.grade)}>{_reward.rewardName}</color>"
            : _reward.rewardName;
        tex_Item_Reward.Picture = UiUtil.LoadItemThumbnail(_reward.thumbnailUrl);
        txt_RewardCount.SetAmount(count);
        txt_Reward_Description.Text = GetDesc().Replace(LineBreak, "\n");
        txt_Notice_1.Text = Words.With("SCAN_COLLECTION1_ITEMPOPUP_DES1", "{current}", "{require}", count, CCollectionZone.Count);

        btn_Ok.Object.SetActive(!isFull);
        txt_Notice_1.Object.SetActive(!isFull);
        btn_Collect.Object.SetActive(isFull);
        txt_Notice_2.SetActive(isFull);
    }

    /// <summary>One line for each of the item's stats.</summary>
    public string GetDesc() => string.Concat(Tables.ItemStatOperation2Table.Values.Where(stat => stat.parent_id == _reward.itemId)
        .Select(stat => $"{GetFunctionFactorNm(stat.function_factor)} {StatLines.Value(stat)}{LineBreak}"));

    public async Task Collect()
    {
        var claim = new CCollectCollectionRewardProtocolParameter { scan_id = _reward.scanId, reward_idx = _reward.rewardId };

        // An unanswered or refused claim leaves the popup open, with its Collect button still
        // there for another try.
        if (await this.SendLocked(claim) is not { isCollected: true })
            return;

        // The map is looked up among the panels and skipped if none is open; its update is not
        // awaited, so the popup closes without waiting for it.
        UiManager.Instance.dicCanvas[CanvasType.Panel].InChildren<CCollectionMapUIView>()?.CollectComplete().Forget();
        CloseAtOnce();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Background, Close and Ok all just dismiss the popup; only Collect sends anything.
        btn_Background.Action = btn_Close.Action = btn_Ok.Action = CloseAtOnce;
        btn_Collect.Action = () => Collect().Forget();
    }

    private void CloseAtOnce() => OnHideAsync().Forget();
}
