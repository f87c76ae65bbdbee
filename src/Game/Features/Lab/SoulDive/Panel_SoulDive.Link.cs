using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab;

// Making the link, and the light that shows it.
public sealed partial class Panel_SoulDive
{
    private const int ToastAfterMilliseconds = 1000;
    private const int LockedMilliseconds = 2000;

    private LinkLight trs_Link = null!;

    public void InitAnimation() => PlayLinkEffect(SOUL_DIVE_ANIMATION_STATUS.NONE);

    public Task PlayGageEffect() => trs_Link.PlayGageEffect();

    private void PlayLinkEffect(SOUL_DIVE_ANIMATION_STATUS status) => trs_Link.Play(status);

    private void PlayThumbnailEffects()
    {
        trs_HeroPlate.PlayPartnerEffect();
        trs_PersonaPlate.PlayPartnerEffect();
    }

    private void AskAndLink()
    {
        var request = new CApplyMountPersonaProtocolParameter { hero_idx = HeroIdx, persona_idx = PersonaIdx, is_mount = true };

        if (SoulLink.Question(SoulLink.Status(m_CurrentHeroVO, m_CurrentPersonaVO!)) is not { } question)
        {
            Link(request).Forget();
            return;
        }

        Ui.DisplayDialog(
            Words.Of("SOULDIVE_TITLE"),
            Words.Of(question),
            MessageBoxInfo.UsualSize,
            Words.Of("LAB_SOULDIVE_BUTTON_SOULDIVE_POPUP_CHANGESELECTEDSOUL_BUTTON_1"),
            Words.Of("COMMON_CANCEL_TEXT"),
            () => Link(request).Forget());
    }

    private async Task Link(CApplyMountPersonaProtocolParameter request)
    {
        using var busy = EventSystemScope.Lock();

        if (await this.Send(request) is null)
            return;

        Sounds.Play("grow.grade");
        PlayThumbnailEffects();
        PlayGageEffect().Forget();
        await this.Delay(ToastAfterMilliseconds, Clock.Scaled);

        Ui.ToastMessage(Words.Of("SOULDIVE_COMPLETE_TEXT"));
        await this.Delay(LockedMilliseconds - ToastAfterMilliseconds, Clock.Scaled);
    }

    /// <summary>The template calls it when the beam has reached the crystal.</summary>
    [TemplateMember]
    public void OnConnected()
    {
        trs_HeroShowcase.Cheer();
        trs_PersonaShowcase.Cheer();
    }
}
