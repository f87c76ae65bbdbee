using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.GrowthGoals;
using Kav.Sound;

namespace Kav.Features.Bridge;

// Leaving for the battle.
public sealed partial class Panel_Bridge
{
    private const int battleFxDelay = 1500;
    private const float BeamSeconds = 1.1f;

    private Button btn_Battle = null!;
    private bool m_IsAppliedFormation;

    public void OnClickBattle()
    {
        var ui = UiManager.Instance;
        CancelSelection();

        // Where nobody fights, it does not matter who comes along, so the player's squad stays as it was.
        if (IsOnlyStory && DeployedCount == 0)
        {
            OnLoadLastTeam();

            if (DeployedCount == 0)
                OnClickAuto();
        }

        if (DeployedCount == 0)
        {
            ui.DisplayDialog(
                Words.Of("BRIDGE_NOBODY_TITLE"), Words.Of("Warning_PopUP_01"), MessageBoxInfo.UsualSize,
                Words.Of("BRIDGE_BUTTON_BATTLE_POPUP_BUTTON_1_NO_RENEGADES_DEPLOYED"));
        }
        else if (!IsOnlyStory && DeployedCount < DeployBoard.Places && Board.Spares.Count > 0)
        {
            var message = IsAnyoneFit ? Words.Of("Warning_PopUP_02") : Words.Of("BRIDGE_FREE_PLACE_RISK", BestSpare!.ShownName, BestSpare.Level);

            ui.DisplayDialog(
                Words.Of("BRIDGE_FREE_PLACE_TITLE"), message, MessageBoxInfo.UsualSize, Words.Of("BRIDGE_BUTTON_BATTLE_POPUP_BUTTON_1"),
                Words.Of("COMMON_CANCEL_TEXT"), () => OnBattle(withEffect: false).Forget());
        }
        else
        {
            OnBattle(withEffect: true).Forget();
        }
    }

    /// <summary>Starts the battle once the server has the squad. If it refuses, the bridge stays as it is.</summary>
    public async Task OnBattle(bool withEffect)
    {
        if (m_IsAppliedFormation)
            return;

        using var busy = EventSystemScope.Lock();
        m_IsAppliedFormation = true;

        if (!await ApplyFormation())
        {
            m_IsAppliedFormation = false;
            return;
        }

        var config = CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(User.GetStageIdForBattle(stageId));
        isEnableAnimationFX = false;

        if (withEffect)
        {
            Sounds.Play("persona.appear");
            animator.Play("Panel_bridge_Back");
            list_DeploySlot.ForEach(slot => slot.BeamAway(BeamSeconds));
            await this.Delay(battleFxDelay, Clock.Unscaled);
        }

        // The panel stays up until the loading screen covers it: behind it there is only the hidden map.
        RemoveAdventureModel();
        canvas.Interactable = false;
        CSceneModel.Current.SetNextScene(SceneType.Battle, config);
    }

    /// <summary>Answers whether the current formation now is what the places show. An unchanged one is not sent.</summary>
    public async Task<bool> ApplyFormation()
    {
        var heroes = Board.HeroIndexes;

        if (User.GetUserFormation(User.CurrentFormationIdx)?.HeroesIdx.SequenceEqual(heroes) ?? false)
            return true;

        if (await this.Send(new CApplyFormationProtocolParameter { formation_idx = User.CurrentFormationIdx, heroes_idx = heroes }) is null)
            return false;

        CGrowthGoalManager.Instance.UpdateActorSort();
        return true;
    }

    private static void RemoveAdventureModel() => CModelManager.Instance.Remove<AdventureStageModel>();
}
