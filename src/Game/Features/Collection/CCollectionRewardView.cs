using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.Collection;

/// <summary>What the presenter of a reward's card needs of its widgets.</summary>
public interface ICollectionRewardView
{
    Picture? Thumbnail { set; }

    Picture? ItemImage { set; }

    /// <summary>How many zones have the medal.</summary>
    int CollectCount { set; }

    int ItemCount { set; }

    bool EnableButton { set; }

    void SetCollected();

    /// <summary>Plays that state from its start.</summary>
    void SetRewardStatus(string aniName);

    Observable<Unit> OnClickCollectAsObservable();

    void ResetUI();
}

/// <summary>The widgets of a reward's card: picture, amount, and a gauge of seven.</summary>
public sealed class CCollectionRewardView : View, ICollectionRewardView
{
    private const float GrowSeconds = 0.4f;

    private Image tex_Reward = null!;
    private Image sp_Gauge = null!;
    private Label txt_Amount = null!;
    private Label txt_Count = null!;

    public Picture? Thumbnail { set => tex_Reward.Picture = value; }

    public Picture? ItemImage { set => tex_Reward.Picture = value; }

    public int ItemCount { set => txt_Amount.SetAmount(value); }

    public bool EnableButton { set => Object.Get<Button>()!.Enabled = value; }

    /// <summary>The first count after a reset shows at once; the gauge grows to a later one.</summary>
    public int CollectCount
    {
        set
        {
            var share = value / (float)CCollectionZone.Count;
            this.KillTweens();

            if (txt_Count.HasContent)
                this.Tween(sp_Gauge.Amount, share, GrowSeconds, Clock.Unscaled, amount => sp_Gauge.Amount = amount);
            else
                sp_Gauge.Amount = share;

            txt_Count.Text = $"{value}/{CCollectionZone.Count}";
        }
    }

    public void SetCollected() => SetRewardStatus("Collected");

    public void SetRewardStatus(string aniName) => Object.Get<Animator>()!.Play(aniName, 0);

    public Observable<Unit> OnClickCollectAsObservable() => Object.Get<Button>()!.Clicked;

    public void ResetUI()
    {
        (tex_Reward.Picture, txt_Count.Text, sp_Gauge.Amount) = (null, "", 0);
        SetRewardStatus("gauge");
    }
}
