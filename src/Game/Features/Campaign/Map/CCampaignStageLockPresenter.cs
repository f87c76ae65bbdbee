using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Campaign;

/// <summary>The gate at a planet's crack: it names its price in GE, and keeps the road behind it dark.</summary>
public sealed class CCampaignStageLockPresenter : Presenter<ICampaignStageLockView>
{
    public void Setup(int spaceId, float viewSize)
    {
        View.PlayAni("StageLock");
        View.SetInfoPos(viewSize);
        View.SetPrice(CUserInfo.Instance.Ge.CurrentValue, Tables.CampaignMapObjectTable13.GetCrackRequiredGeBySpaceId(spaceId));
    }

    public void PlayUnLock()
    {
        View.PlayAni("StageOpen");
        Sounds.Play("crack.open");
    }
}

public interface ICampaignStageLockView
{
    void PlayAni(string ani);

    /// <summary>Keeps the information block in its place, over the gate, in a view of that width.</summary>
    void SetInfoPos(float viewSize);

    void SetPrice(long owned, int required);
}

public sealed class CCampaignStageLockView : View, ICampaignStageLockView
{
    private Label txt_Price = null!;

    public void PlayAni(string ani) => Object.Get<Animator>()!.Play(ani, 0);

    // It hangs over the gate, which is the left edge. So only the darkness behind that follows the view.
    public void SetInfoPos(float viewSize) => Object.Get<UiRect>()!.Width = viewSize;

    public void SetPrice(long owned, int required) => txt_Price.Text = $"{Math.Min(owned, required)} / {required}";
}
