using Kav.Assets.Data;
using Kav.Sound;

namespace Kav.Features.Collection;

// New medals after a minigame, and the rewards that medals earn.
public sealed partial class CCollectionMapUIView
{
    private const float SecondsBetweenMedals = 0.25f;
    private const float MedalFlightSeconds = 0.3f;
    private const float LandedMedalScale = 0.12f;

    private static readonly Vector2 RewardDialogSize = new(1000, 650);

    private CCollectionRewardPresenter? m_CurrentRewardPresennter;

    [Child("trs_Rewards")]
    private SceneObject m_RewardItemContainer = null!;

    [Child("btn_Reward")]
    private List<CCollectionRewardPresenter> m_RewardItemList = null!;

    /// <summary>Bronze, silver and gold.</summary>
    [Child("sp_NewMedal")]
    private List<Image> m_MedalEffectList = null!;

    private SceneObject trs_MedalStage = null!;
    private UiRect trs_NewMedals = null!;

    public void SetRewardsInfo(CCollectionRewardPacket?[] rewards, bool hasNewMedal) =>
        CCollectionRewardPresenter.Show(m_RewardItemList, rewards, hasNewMedal);

    public void ShowMedalEffect(int newStatus)
    {
        // The medals need their zone to land on, and the gauges are to be seen growing.
        m_CollectionZoneList[..ZoneRules.Shown(Medals, hasTicket: false)].ForEach(zone => ShowZone(zone, CurrentScanner.HasTicket));
        m_RewardItemContainer.SetActive(true);

        var (had, has) = (Math.Max(User.CurrentCollectionStatus, 0), Math.Min(newStatus, m_MedalEffectList.Count));

        if (has > had && m_CollectionZoneList.ElementAtOrDefault(User.CurrentCollectionIdx) is { } played)
            AwardMedals(played, had, has).Forget();
    }

    public void ClearMedalEffect() => trs_MedalStage.SetActive(false);

    public void UpdateMedalStatus()
    {
        if (m_CollectionZoneList.ElementAtOrDefault(User.CurrentCollectionIdx) is not { } played)
            return;

        played.UpdateMedal();

        foreach (var card in m_RewardItemList.Where(card => card.Object.ActiveSelf))
            card.UpdateMedal().Forget();

        User.SetCurrentCollectionIdx(-1);
    }

    /// <summary>Shows the reward whose dialog was opened last as collected, and its medal on the scanner's card.</summary>
    public async Task CollectComplete()
    {
        using var busy = EventSystemScope.Lock();
        var card = CurrentScanner;

        if (await this.SendUnasked(new CGetScannerInfoProtocolParameter { scan_id = card.ScannerId }) is { } reply)
            card.UpdateRewardStatus(reply.rewards.Count(reward => reward is { is_collected: true }));

        m_CurrentRewardPresennter?.CollectReward();
    }

    private void MakeRewards()
    {
        foreach (var card in m_RewardItemList)
        {
            card.Init();
            card.ObserveClickCollect().Subscribe(OnCollectReward).AddTo(this);
        }
    }

    /// <summary>Slams down each medal above <paramref name="had"/>, then sends them to their zone as the effect's time ends.</summary>
    private async Task AwardMedals(CCollectionZonePresenter zone, int had, int has)
    {
        var pictures = CollectionIconData.Current.GetCurrentScannerCollectionSprite();
        var (start, home) = (trs_NewMedals.AnchoredPosition, zone.View.Medal.Object.Get<UiRect>()!.CanvasBounds.Centre);

        trs_MedalStage.SetActive(true);
        _ = this.Tween(0f, 1f, MedalFlightSeconds, Clock.Unscaled, Fly, Ease.InQuad)
            .After(CCollectionMapUIPresenter.MedalEffectMilliseconds / 1000f - MedalFlightSeconds);

        for (var level = had; level < has; level++)
        {
            m_MedalEffectList[level].Picture = pictures[level];
            m_MedalEffectList[level].Object.SetActive(true);
            Sounds.Play($"ui.star.{level + 1}");
            await this.DelaySeconds(SecondsBetweenMedals, Clock.Unscaled);
        }

        void Fly(float progress)
        {
            trs_NewMedals.AnchoredPosition = Vector2.Lerp(start, home, progress);
            trs_NewMedals.Object.LocalScale = new Vector3(float.Lerp(1, LandedMedalScale, progress));
        }
    }

    private void OnCollectReward(CCollectionRewardPresenter card)
    {
        if (card.IsCollected)
            return;

        var label = card.IsFull ? Words.Or("SCAN_COLLECTION_REWARDS_COLLECT", "-Collect") : Words.Or("SCAN_COLLECTION_REWARDS_OK", "-OK");
        var button = new ButtonInfo(label, () => Collect(card).Forget());
        m_CurrentRewardPresennter = card;

        UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo("", "", RewardDialogSize, button)
        {
            str_PieceName = Piece_CollectionReward.Key,
            pieceData = new Data_PieceCollectionReward
            {
                collectCount = card.RewardCount,
                scanId = CurrentScanner.ScannerId,
                rewardId = card.RewardIndex,
                rewardType = card.ItemType,
                rewardName = card.RewardName,
                thumbnailUrl = card.RewardThumnail,
                desc = card.RewardDesc,
                itemId = card.ItemId,
                itemCount = card.ItemCount,
            },
        });
    }

    private async Task Collect(CCollectionRewardPresenter card)
    {
        if (!card.IsFull || !IsAlive)
            return;

        // One lock over both requests: in between, the card would still offer the reward.
        using var busy = EventSystemScope.Lock();
        var claim = new CCollectCollectionRewardProtocolParameter { scan_id = CurrentScanner.ScannerId, reward_idx = card.RewardIndex };

        if (await this.Send(claim) is { isCollected: true })
            await CollectComplete();
    }
}
