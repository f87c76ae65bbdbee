using Kav.Battle.Rules;
using Kav.Features.Campaign;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Features.Popups;
using Kav.Features.Scanner;

namespace Kav.Features.Lab;

// Dwindle's offer on the way in, and the way back to wherever the player came from.
public sealed partial class Panel_Lab_Main
{
    /// <summary>Dwindle offers to go to somebody who could grow. Nothing is offered for one whom the player does not own.</summary>
    /// <param name="idx">For a persona's skill, the id of that skill.</param>
    public void OpenVisualizationPopup(ACTOR_TYPE actorType, LAB_CATEGORY category, long idx)
    {
        var isSkill = actorType == ACTOR_TYPE.PERSONA && category == LAB_CATEGORY.SKILL;

        if (LabActor.Find(actorType, category, idx) is not { } actor)
            return;

        MascotAnnouncer.Say(new Data_PopupDavuzazSpeech
        {
            msg = Words.Of(isSkill ? "LAB_VISUAL_BUBBLE_SOUL_SKILL_LVUP" : "LAB_VISUAL_BUBBLE_HERO_LVUP", actor.Name),
            btnString = Words.Of("LAB_VISUAL_BUBBLE_HERO_LVUP_BTN"),
            okAction = () =>
            {
                Ui.ClosePopup(nameof(Popup_Davuzaz_Speech));

                // The soul dive covers the lab by now, and has a request of its own on the HUD.
                if (!IsShown)
                    return;

                SetTargetMenu = category;
                OnLoadActorPanel(actor.Kind, actor.Idx, isUpdate: true);
            },
            awaitsAnswer = true,
        });
    }

    private void OfferWish(Data_PanelLabMain wish)
    {
        if (wish.entryContent == ContentType.Scanner)
        {
            if (SetTargetMenu == LAB_CATEGORY.NONE)
                SetTargetMenu = LAB_CATEGORY.LEVEL;

            var goal = new GrowthGoalLevelUpInfo { actor = wish.actor, category = SetTargetMenu, idx = wish.actor_idx };

            // Whoever cannot be paid for yet is shown without a word, since the page itself says what is missing.
            if (!IsAffordable(goal))
            {
                if (goal.FindActor() is { } actor)
                    Remember(actor.Kind, actor.Idx);

                return;
            }

            OpenVisualizationPopup(goal.actor, goal.category, goal.idx);
        }

        // A persona's tab comes with the offer, and must not wait for whichever page is opened next.
        if (wish.actor == ACTOR_TYPE.PERSONA)
            SetTargetMenu = LAB_CATEGORY.NONE;
    }

    private void OfferStoredGoal(Data_PanelLabMain wish)
    {
        // Who comes for one hero is not sent to another. The goal waits for the next visit.
        if (wish is { entryContent: not ContentType.Scanner, actor_idx: not 0 })
            return;

        if (StoredGoal.Take<GrowthGoalLevelUpInfo>(GrowthGoalLevelUpInfo.SettingsKey) is { } stored
            && wish.entryContent != ContentType.Scanner && IsAffordable(stored) && !IsInSight(stored))
            OpenVisualizationPopup(stored.actor, stored.category, stored.idx);
    }

    // A hero's goal names no tab.
    private bool IsInSight(GrowthGoalLevelUpInfo goal) =>
        Page is { Actor: { } shown } && (goal.category == LAB_CATEGORY.NONE || goal.category == Page.CurrentMenu)
        && LabActor.Find(goal.actor, goal.category, goal.idx) is { } wanted && (wanted.Kind, wanted.Idx) == (shown.Kind, shown.Idx);

    // The stores may have been spent since the goal was stored.
    private static bool IsAffordable(GrowthGoalLevelUpInfo goal)
    {
        var price = goal is { actor: ACTOR_TYPE.PERSONA, category: LAB_CATEGORY.SKILL }
            ? User.GetUserPersonaSkillBySkillId(goal.idx) is { } skill ? GrowthPrices.NextLevel(skill) : null
            : LabActor.Find(goal.actor, goal.idx)?.LevelPrice;

        return price is { IsAffordable: true };
    }

    private void GoBack(ContentType entry, long heroBefore)
    {
        Ui.CloseAllPopup();

        if (entry == ContentType.Cargo && ReturnToCargo(heroBefore))
            return;

        Ui.GetPanel<Panel_LobbyNew>()?.OnShow();

        if (entry == ContentType.Scanner)
        {
            ScannerDoor.Return();
        }
        else if (entry is ContentType.Bridge or ContentType.Battle)
        {
            // Who has come from a defeat will want to try that stage again.
            var bridge = CCampaignSceneConfig.ToBridge(User.CurrentSpaceId, User.CurrentStageId);
            CSceneModel.Current.MoveToCampaignScene(bridge, true).Forget();
        }
        else
        {
            ClearPanel();
            Ui.DestroyPanel(Name);
        }
    }

    private bool ReturnToCargo(long heroBefore)
    {
        if (Ui.GetPanel<Panel_Cargo>() is not { } cargo)
            return false;

        cargo.OnShow(data: new Data_PanelCargo { gearVO = User.GetUserHeroGear(m_CargoGearIdx) });
        ClearPanel();

        // The cargo may itself have been opened from here, and will want to come back to the hero whose gear led there.
        if (Ui.GetMainHud()!.GetOptionStack.Any(option => option.contentType == ContentType.Lab))
        {
            SetTargetMenu = LAB_CATEGORY.GEARS;
            OnLoadActorPanel(ACTOR_TYPE.HERO, heroBefore, isUpdate: true);
            OnHide();
        }
        else
        {
            Ui.DestroyPanel(Name);
        }

        return true;
    }
}

/// <summary>Leads from the lobby's card, or from a screen that sends the player here, into the lab.</summary>
internal sealed class LabDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Lab;

    public bool IsPanel => true;

    public string Note => Words.Of("LAB_CARD_NOTE");

    public async Task Enter(Data_PanelLobbyNew? wish)
    {
        if (wish is null)
        {
            await Panel_Lab_Main.Open(new());
            return;
        }

        // The soul dive is no tab of the hero's page, but lies over it.
        var isSoulDive = wish.lab_menu == LAB_CATEGORY.SOULDIVE;
        var first = new Data_PanelLabMain { entryContent = wish.entryContent, actor = wish.actor, actor_idx = wish.actor_idx };
        await Panel_Lab_Main.Open(first, isSoulDive ? LAB_CATEGORY.NONE : wish.lab_menu);

        if (isSoulDive)
            Panel_Lab_Main.Current?.Page?.OpenSoulDive();
    }
}
