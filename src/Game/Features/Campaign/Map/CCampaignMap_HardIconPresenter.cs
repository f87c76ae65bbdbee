using Engine.Animation;

namespace Kav.Features.Campaign;

/// <summary>The tag on a stage that is harder than its neighbours.</summary>
public sealed partial class CCampaignMap_HardIconPresenter : Presenter<ICampaignMap_HardIconView>;

public interface ICampaignMap_HardIconView
{
    Animator IconAnimator { get; }
}

public sealed class CCampaignMap_HardIconView : View, ICampaignMap_HardIconView
{
    public Animator IconAnimator => Object.Get<Animator>()!;
}
