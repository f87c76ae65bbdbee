using Engine.Audio;

namespace Quillmarsh.Corvane;

/// <summary>Tweens for the engine's own components.</summary>
public static class TweeningHelper
{
    /// <summary>The source owns the tween, so its <c>KillTweens</c> stops the fade.</summary>
    public static Tween FadeVolume(this AudioSource audioSource, float endValue, float duration) =>
        audioSource.Tween(audioSource.Volume, Math.Clamp(endValue, 0, 1), duration, Clock.Scaled, volume => audioSource.Volume = volume);
}
