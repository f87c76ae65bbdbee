using Kav.Features.Draws.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Features.Popups;

namespace Kav.Features.Draws;

// Dwindle's suggestion on the way in.
public sealed partial class Fabricator
{
    private static void DeleteGrowthGoalProduceData()
    {
        if (Preferences.GetValue(GrowthGoalProduceInfo.SettingsKey, "") != "")
            Preferences.DeleteKey(GrowthGoalProduceInfo.SettingsKey);
    }

    private static SelectedIndex TakeWish()
    {
        if (!CSceneModel.Current.TryGetParam(out CLobbySceneData? arrival) || arrival is null)
            return SelectedIndex.None;

        (var wish, arrival.fabType) = (arrival.fabType, SelectedIndex.None);
        return wish;
    }

    private async Task CheckGrowthGoalPopup()
    {
        var goal = StoredGoal.Take<GrowthGoalProduceInfo>(GrowthGoalProduceInfo.SettingsKey);
        var draw = DrawSuggestion.Choose(_offers, TakeWish(), goal, mayOfferHero: !User.isFabricatorGrowthGoalHeroPopupShow);

        if (draw == SelectedIndex.None)
            return;

        User.isFabricatorGrowthGoalHeroPopupShow |= draw == SelectedIndex.Hero;

        // Behind a loading screen or the first visit's guide, the bubble's seconds would run out unseen.
        await CSceneModel.Current.Switching.For(this);
        await this.Until(() => !EventSystemManager.IsLock && !Ui.HasOpenPopups);

        if (!IsIdle)
            return;

        var words = draw.IsPersona ? "FABRICATOR_VISUAL_BUBBLE_SOUL"
            : draw.IsGear ? "FABRICATOR_VISUAL_BUBBLE_GEAR"
            : "FABRICATOR_VISUAL_BUBBLE_HERO";

        MascotAnnouncer.Say(new()
        {
            msg = Words.Of(words),
            btnString = Words.Of($"{words}_BTN"),
            place = MascotPlace.Left,
            awaitsAnswer = true,
            okAction = () => TakeSuggestion(draw),
        });
    }

    private void TakeSuggestion(SelectedIndex draw)
    {
        if (IsIdle)
            ToggleOf(draw).IsOn = true;

        MascotAnnouncer.Dismiss();
    }
}
