using Kav.Battle.Scene;
using Kav.Battle.Units.Tactics;

namespace Kav.Ui.Battle;

// The tactics button with its cooldown, and the way into the overlay and back.
public sealed partial class Battle_Main
{
    public Button btn_strategy = null!;
    public Image sp_strategyGauge = null!;

    private SceneObject trs_strategy_glow = null!;
    private bool tutorialBlockUseStrategy;
    private long _tacticsClosedInFrame;

    // A persona that has the stage also has the camera, and would take it back in the middle of the planning.
    private bool MayOpenTactics => _battle.CanUseStrategyMode && !tutorialBlockUseStrategy && _aim is null
        && _battle.PersonaSkillProcessingData is null && !_battle.HasQueuedPersonaSkillUse();

    public void LockStrategyBtn() => tutorialBlockUseStrategy = true;

    public void UnlockStrategyBtn() => tutorialBlockUseStrategy = false;

    private void UpdateTacticsButton(bool isMenuShown)
    {
        var charge = _battle.GetStrategyCooltimeRatio();

        btn_strategy.SetActive(isMenuShown && !tutorialBlockUseStrategy);
        btn_strategy.Interactable = MayOpenTactics;
        sp_strategyGauge.Amount = charge;
        trs_strategy_glow.SetActive(charge >= 1);
    }

    private void OpenTactics()
    {
        if (!MayOpenTactics)
            return;

        var overlay = (Battle_Strategy)UiManager.Instance.LoadPanel("battle_strategy");

        UiManager.Instance.OnPushPanel();
        overlay.onClosedCallback = isApplied => CloseTactics(overlay, isApplied);
        ShowField(asPlan: true);
        Object.SetActive(false);
        BattleManager.ClearTexts();
        CameraManager.Instance.ChangeMode(CameraMode.Strategy);
        CustomTimeManager.Instance.PushGlobalPause();
        overlay.OnShow(FadeSeconds);
        overlay.Init();
    }

    // From above, blades and wings would stick out from under the tokens.
    private void ShowField(bool asPlan)
    {
        MapBlockedVisualizer.Instance.Show = asPlan;
        _battle.EntityList.ForEach(unit => unit.ShowBody(!asPlan));
    }

    private void CloseTactics(Battle_Strategy overlay, bool isApplied)
    {
        overlay.onClosedCallback = null;
        overlay.OnHide();
        _battle.ResetStrategyTime();
        ShowField(asPlan: false);
        Object.SetActive(true);
        CustomTimeManager.Instance.PopGlobalPause();
        CameraManager.Instance.ReturnToMainMode();
        UiManager.Instance.OnBackPanel();
        _tacticsClosedInFrame = Time.Frame;

        if (isApplied && tgl_dpad.IsOn)
            PlayFireBtnEff();
    }
}
