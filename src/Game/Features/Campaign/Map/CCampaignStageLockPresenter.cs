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

    /// <summary>Keeps the information block in its place in a view of that width.</summary>
    void SetInfoPos(float viewSize);

    void SetPrice(long owned, int required);
}

public sealed class CCampaignStageLockView : View, ICampaignStageLockView
{
    [Child("trs_Info")] private SceneObject m_InfoTrs = null!;
    private Label txt_Price = null!;

    public void PlayAni(string ani) => Object.Get<Animator>()!.Play(ani, 0);

    public void SetInfoPos(float viewSize) => m_InfoTrs.LocalPosition += Vector3.UnitX * (viewSize - Object.Get<UiRect>()!.Width) / 2;

    public void SetPrice(long owned, int required) => txt_Price.Text = $"{Math.Min(owned, required)} / {required}";
}
