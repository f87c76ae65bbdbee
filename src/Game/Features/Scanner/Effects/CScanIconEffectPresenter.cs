using Engine.Animation;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Effects;

/// <summary>An effect for each symbol, which can play in place or travel to a target.</summary>
public sealed partial class CScanIconEffectPresenter : Presenter<CScanIconEffectView>
{
    private const float TravelSeconds = 1.2f;
    private const int BonusMineralEffect = 9;

    /// <summary>The symbols, in the order of their effects.</summary>
    private static readonly int[] Symbols = [1, 2, 3, 4, ICON_SOULBOXES_ID, ICON_WILD_ID, ICON_SCATTER_ID, 202, 201];

    private int Currnet_PlayIconID;

    private Animator Current => View.m_IconEffects[Currnet_PlayIconID];

    /// <summary>The number of a symbol's effect; a symbol without one gets the first.</summary>
    public static int GetReplaceID(int symbolId, GAMETYPE gameType) =>
        (symbolId, gameType) is (1, GAMETYPE.BONUS) ? BonusMineralEffect : Math.Max(Array.IndexOf(Symbols, symbolId), 0);

    public void PlayIconEffect(int symbolId, ScanEffectType effectType, GAMETYPE gameType, UiRect? target = null)
    {
        if (symbolId == ICON_EMPTY)
            AllStop();

        // In normal scans the commonest symbols appear without an effect.
        if (symbolId == ICON_EMPTY
            || (symbolId, effectType, gameType) is (1 or 2 or 101 or 201 or 202, ScanEffectType.APPEAR, GAMETYPE.NORMAL))
            return;

        Currnet_PlayIconID = GetReplaceID(symbolId, gameType);

        var effect = Current.Object.Get<UiRect>()!;
        effect.KillTweens();
        ScanFlight.Reset(effect);
        effect.Object.SetActive(true);
        Current.Play(effectType.ToString().ToLowerInvariant(), 0);

        if (target != null)
            effect.FlyTo(effect, target.CanvasBounds.Centre, TravelSeconds, Ease.OutQuad);
    }

    public void AllStop() => Array.ForEach(View.m_IconEffects, effect => effect.Object.SetActive(false));
}

/// <summary>The ten effects of symbols.</summary>
public sealed class CScanIconEffectView : View
{
    public Animator[] m_IconEffects = [];
}
