using Engine.Animation;

namespace Kav.Features.Lab;

/// <summary>What the light between hero and persona does.</summary>
public enum SOUL_DIVE_ANIMATION_STATUS
{
    NONE,
    CONNECT,
    LOOP,
}

/// <summary>The light between a hero and a persona: dark, flaring up as they are linked, or steady.</summary>
public sealed class LinkLight : Component
{
    private const float GaugeSeconds = 0.5f;

    /// <summary>The beam spans both partners, and the crystal where it ends lies halfway.</summary>
    private const float FullGauge = 0.5f;

    [Child("sp_Gage")]
    private Image m_GageBarImage = null!;

    private Image sp_Tip = null!;

    private Animator m_SoulDiveAnimator => Object.Get<Animator>()!;

    public void Play(SOUL_DIVE_ANIMATION_STATUS status) => m_SoulDiveAnimator.Play(
        status switch { SOUL_DIVE_ANIMATION_STATUS.CONNECT => "connect", SOUL_DIVE_ANIMATION_STATUS.LOOP => "loop", _ => "idle" }, 0);

    /// <summary>A beam runs from the hero to the crystal.</summary>
    public async Task PlayGageEffect()
    {
        ShowBeam(0);
        await this.Tween(0, FullGauge, GaugeSeconds, Clock.Scaled, ShowBeam, Ease.Linear);
    }

    private void ShowBeam(float amount)
    {
        m_GageBarImage.Amount = amount;
        sp_Tip.Rect.AnchorMin = sp_Tip.Rect.AnchorMax = new Vector2(amount, 0.5f);
    }
}
