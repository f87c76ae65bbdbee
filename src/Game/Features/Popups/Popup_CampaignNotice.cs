using Engine.Animation;

namespace Kav.Features.Popups;

public sealed class Data_PopupCampaignNotice : ISetData
{
    /// <summary>The whole line.</summary>
    public string spaceName = "";
}

/// <summary>A banner across the map that names a newly opened planet. Its opener takes it away.</summary>
public sealed class Popup_CampaignNotice : UiPopup
{
    private Label txt_SpaceOpen = null!;

    protected override string? OpeningSound => "ui.new";

    protected override string? ClosingSound => null;

    private Animator noticeAnimator => Object.Get<Animator>()!;

    public override void SetData(ISetData data) => txt_SpaceOpen.Text = ((Data_PopupCampaignNotice)data).spaceName;

    public void PlayAni(string ani) => noticeAnimator.Play(ani, 0);
}
