using Kav.Sound;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lab.LootBoxes;

/// <summary>What loot boxes or a letter have given, in order.</summary>
public sealed class CItemLootBoxResultPopupResultConfig : CPopupConfig
{
    public CConsumerPacket[] rewardsInfo = [];
}

public interface IItemLootBoxResultPopupView : IPopupView
{
    void ShowRewards(CConsumerPacket[] rewards);
}

/// <summary>
/// Up to ten rewards stand in the middle and arrive one by one. Of more, as 99 boxes can give a thousand, each kind is shown once with its
/// sum; more than ten kinds scroll in a grid.
/// </summary>
public sealed class CItemLootBoxResultPopupView : FadingPopupView, IItemLootBoxResultPopupView
{
    private const int MostInTheMiddle = 10;
    private const float SecondsApart = 0.07f;

    private SceneObject stm_Row = null!;

    [Child("trs_Few")]
    private SceneObject m_ListUI = null!;

    [Child("svg_Many")]
    private RecyclingList m_MoreThan10ListUI = null!;

    public void ShowRewards(CConsumerPacket[] rewards)
    {
        if (rewards.Length > MostInTheMiddle)
            rewards = SumOfEachKind(rewards);

        var areMany = rewards.Length > MostInTheMiddle;

        m_ListUI.SetActive(!areMany);
        m_MoreThan10ListUI.SetActive(areMany);

        if (areMany)
        {
            m_MoreThan10ListUI.Bind<ListCell>(cell => Fill(cell.Root.Object, rewards[cell.Index]));
            m_MoreThan10ListUI.Reset(rewards.Length);
            return;
        }

        Template.Repeat(
            stm_Row, rewards.Index().Chunk(MostInTheMiddle / 2), (row, entries) => Template.Repeat(row.Children[0], entries, Present));
    }

    private static CConsumerPacket[] SumOfEachKind(CConsumerPacket[] rewards) =>
    [
        .. rewards.GroupBy(reward => (reward.consumer_type, reward.consumer_id)).Select(alike => new CConsumerPacket
        {
            consumer_type = alike.Key.consumer_type,
            consumer_id = alike.Key.consumer_id,
            consumer_qty = alike.Sum(reward => reward.consumer_qty),
        }),
    ];

    private static void Present(SceneObject cell, (int Index, CConsumerPacket Item) reward)
    {
        Fill(cell, reward.Item);
        cell.Get<UiClips>()!.Play(ClipSet.Appear, reward.Index * SecondsApart);
    }

    private static void Fill(SceneObject cell, CConsumerPacket reward) =>
        cell.Get<GridItem_LootBoxItemCell>()!.Setup(reward.consumer_type, reward.consumer_id, reward.consumer_qty);
}

/// <summary>Lists what the player has just received.</summary>
public sealed class CItemLootBoxPopupResultPresenter : CPopupPresenter<IItemLootBoxResultPopupView>
{
    public static void Open(CConsumerPacket[] rewards) => CPopupModel.Current.Open<CItemLootBoxPopupResultPresenter>(
        PopupTag.ItemLootBoxResult, blockLayerUse: false, config: new CItemLootBoxResultPopupResultConfig { rewardsInfo = rewards });

    protected override void Init()
    {
        var rewards = GetConfig<CItemLootBoxResultPopupResultConfig>().rewardsInfo;
        var best = rewards.Max(reward => Tables.ItemData2Table[reward.consumer_id]?.grade);

        View.ShowRewards(rewards);
        Sounds.Play($"reward.{(best is > ITEM_GRADE_TYPE.UNCOMMON ? best.Value : ITEM_GRADE_TYPE.UNCOMMON).Word()}");
    }
}
