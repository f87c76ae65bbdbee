using Engine.Animation;

namespace Kav.Features.Scanner.Effects;

/// <summary>A light of the portal that takes the colour of a symbol.</summary>
public abstract class PortalLight : Component
{
    private Graphic[] m_Tinted = [];

    protected Animator Animator => Object.Get<Animator>()!;

    /// <summary>A symbol that the theme has no colour for is white.</summary>
    protected void Tint(int symbolId)
    {
        var color = Theme.Current.TryColor($"symbol{symbolId}", out var known) ? known : Color.White;

        foreach (var graphic in m_Tinted)
            graphic.Color = color.WithAlpha(graphic.Color.A);
    }
}

/// <summary>The portal behind the machine, which glows in the colour of the symbol that may be about to win.</summary>
public sealed class CScanPortalAction : PortalLight
{
    /// <summary>The symbol in whose colour the portal glows; null while it has none, -1 for plain white.</summary>
    public int? currentSymbolId { get; private set; }

    public void PlayPortalAppear(int index)
    {
        currentSymbolId = index;
        Tint(index);

        if (!Animator.IsPlaying($"{index}_loop"))
            Animator.Play($"{index}_appear");
    }

    public void PlayPortalDisappear()
    {
        if (currentSymbolId is { } index)
            Animator.Play($"{index}_disappear");

        currentSymbolId = null;
    }
}

/// <summary>The rays that break out of the portal while a line may still grow to four or five.</summary>
public sealed class CScanPortalBigHitAction : PortalLight
{
    public void PlayBigHitEffect(int index, int hitCount, string aniName)
    {
        ResetTriggers();
        Tint(index);
        Animator.Play($"{index}_{hitCount}hit_{aniName}");
    }

    /// <param name="trigger">"miss" or "disappear".</param>
    public void SetTrigger(string trigger)
    {
        ResetTriggers();
        Animator.SetTrigger(trigger);
    }

    private void ResetTriggers()
    {
        Animator.ResetTrigger("miss");
        Animator.ResetTrigger("disappear");
    }
}
