using Engine.Animation;

namespace Kav.Features.Campaign;

/// <summary>The tag on a stage that is harder than its neighbours.</summary>
public sealed class CCampaignMap_HardIconPresenter : Presenter<ICampaignMap_HardIconView>
{
    public void PlayIcon(string name) => View.IconAnimator.Play(name, 0);
}

public interface ICampaignMap_HardIconView
{
    Animator IconAnimator { get; }
}

public sealed class CCampaignMap_HardIconView : View, ICampaignMap_HardIconView
{
    public Animator IconAnimator => Object.Get<Animator>()!;
}
