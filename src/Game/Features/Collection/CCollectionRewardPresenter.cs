using Kav.Sound;

namespace Kav.Features.Collection;

/// <summary>The card of what seven medals of one kind earn: it fills with the zones, and is collected once.</summary>
public sealed class CCollectionRewardPresenter : Presenter<ICollectionRewardView>
{
    private const int FullAfterMilliseconds = 1000;
    private const int FirstOtherType = 300;

    private static readonly string[] CollectSounds = ["reward.fuel", "reward.epic", "reward.legendary"];

    private readonly Subject<CCollectionRewardPresenter> m_OnClickCollect = new();
    private CCollectionRewardPacket m_Data = new();

    /// <summary>The reward's number: 0 is for bronze, 1 for silver, 2 for gold.</summary>
    public int RewardIndex { get; private set; }

    public bool IsCollected => m_Data.is_collected;

    /// <summary>How many zones have the medal.</summary>
    public int RewardCount => m_Data.success_count;

    public bool IsFull => RewardCount >= CCollectionZone.Count;

    public string RewardName => m_Data.name;

    public string RewardThumnail => m_Data.img_path;

    public string RewardDesc => m_Data.desc;

    public int ItemId => m_Data.id;

    public int ItemType => m_Data.type;

    public int ItemCount => m_Data.reward_count;

    public bool EnableButton { set => View.EnableButton = value; }

    /// <summary>The count that the map showed last, from which the gauge grows after a minigame.</summary>
    private ref int ShownCount => ref CUserInfo.Instance.m_CurrentScannerRewardStatus[RewardIndex];

    /// <summary>Gives each card the reward of its place, and hides those that have none.</summary>
    public static void Show(List<CCollectionRewardPresenter> cards, CCollectionRewardPacket?[] rewards, bool hasNewMedal)
    {
        foreach (var (index, card) in cards.Index())
        {
            var reward = rewards.ElementAtOrDefault(index);
            card.Object.SetActive(reward is not null);

            if (reward is not null)
                card.Setup(reward, index, hasNewMedal);
        }
    }

    public Observable<CCollectionRewardPresenter> ObserveClickCollect() => m_OnClickCollect;

    public void Init() => View.OnClickCollectAsObservable().Subscribe(_ => m_OnClickCollect.OnNext(this)).AddTo(this);

    public void Setup(CCollectionRewardPacket data, int reward_idx, bool hasNewMedal)
    {
        (m_Data, RewardIndex) = (data, reward_idx);
        View.ResetUI();
        ShowPicture();

        if (!hasNewMedal || IsCollected)
            ShownCount = RewardCount;

        (View.ItemCount, View.CollectCount) = (ItemCount, ShownCount);

        if (IsCollected)
            View.SetRewardStatus("Collected_Idle");
        else if (IsFull && !hasNewMedal)
            View.SetRewardStatus("Button");
    }

    public async Task UpdateMedal()
    {
        var shown = m_Data;

        if (IsCollected)
            return;

        if (ShownCount < RewardCount)
        {
            View.SetRewardStatus("Gauge_Update");
            Sounds.Play("ui.count");
        }

        View.CollectCount = ShownCount = RewardCount;

        if (!IsFull)
            return;

        await this.Delay(FullAfterMilliseconds, Clock.Unscaled);

        // Meanwhile the reward may have been taken, or another scanner chosen.
        if (m_Data == shown && !IsCollected)
        {
            View.SetRewardStatus("Button");
            Sounds.Play("ui.mission");
        }
    }

    public void CollectReward()
    {
        m_Data.is_collected = true;
        View.SetCollected();
        Sounds.Play(CollectSounds[RewardIndex]);
    }

    public void CollectReward(CCollectCollectionRewardProtocolResponse data)
    {
        if (data.isCollected)
            CollectReward();
    }

    private void ShowPicture()
    {
        if (ItemType == (int)USER_RESOURCE_TYPE_12.Fuels)
            View.ItemImage = UiUtil.LoadSpriteFromAtlas($"Icon_Shop_0{RewardIndex}", "Common");
        else if (ItemType < Piece_CollectionReward.FirstItemType)
            View.ItemImage = RewardUtil.GetRewardThumbnail(ItemType, ItemId);
        else if (ItemType < FirstOtherType && !string.IsNullOrEmpty(RewardThumnail))
            View.Thumbnail = UiUtil.LoadItemThumbnail(RewardThumnail);
    }
}
