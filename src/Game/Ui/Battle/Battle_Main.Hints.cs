namespace Kav.Ui.Battle;

// What a newcomer is told, each thing only until it is known.
public sealed partial class Battle_Main
{
    private const string CastsByHand = "BATTLE_CASTS_BY_HAND";
    private const string OptionsAreKnown = "BATTLE_OPTIONS_ARE_KNOWN";
    private const int CastsToLearn = 3;
    private const float OptionsHintSeconds = 9;

    private UiRect trs_hint = null!;
    private SceneObject trs_optionsHint = null!;

    // Meanwhile a ready card is pointed at, and an aim has no time limit.
    private bool _isLearningToAim;
    private float _optionsHintLeft;

    private void InitHints()
    {
        _isLearningToAim = Settings.Current.GetInt(CastsByHand) < CastsToLearn;
        _optionsHintLeft = AreOptionsOpen && Settings.Current.GetInt(OptionsAreKnown) == 0 ? OptionsHintSeconds : 0;
    }

    private void CountCastByHand()
    {
        if (!_isLearningToAim)
            return;

        var casts = Settings.Current.GetInt(CastsByHand) + 1;
        Settings.Current.Set(CastsByHand, casts);
        _isLearningToAim = casts < CastsToLearn;
    }

    private void UpdateHints()
    {
        var card = _isLearningToAim && !tgl_auto.IsOn && !_hasSpotlight ? CardToTry() : null;
        trs_hint.Object.SetActive(card != null);

        if (card != null)
            trs_hint.AnchoredPosition = card.Place.At(new Vector2(0.5f, 1));

        trs_optionsHint.SetActive(_optionsHintLeft > 0 && trs_topRightMenu.ActiveSelf);

        if (trs_optionsHint.ActiveSelf && (_optionsHintLeft -= Time.Delta) <= 0)
            Settings.Current.Set(OptionsAreKnown, 1);
    }

    // A skill that can be turned teaches more than one that lies all around its hero.
    private GridItem_BattleHeroCell? CardToTry()
    {
        GridItem_BattleHeroCell? best = null;

        foreach (var cell in modeNormalHeroCellList)
        {
            if (!MayAim(cell) || cell.tutorialTimeStop)
                continue;

            if (PersonaSkillAim.IsTurnable(cell.Entity.activeSkillArr[0]))
                return cell;

            best ??= cell;
        }

        return best;
    }
}
