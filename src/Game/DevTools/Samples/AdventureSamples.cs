/*
 * Opens the adventure screens for an offline player without a battle being fought. The route
 * sample begins an adventure, replays wins on its model and then shows the choice that follows.
 * Its squad comes from HurtSquad, which the squad change sample uses too. That one squad object
 * gathers hit points and buffs on the way, so it has to be handed through each step up to the
 * panel.
 */
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.Adventure;

namespace Kav.DevTools.Samples;

/// <summary>The route choice of a run that has gone the green way at each fork, with a squad that shows it.</summary>
internal class RouteSample(string key, string stageNumber, int wins) : IScreenSample
{
    private const int Heroes = 9;
    /// <summary>
    /// Hit points by place in the squad: 0 for the first hero, then 450, 900 and so on.
    /// </summary>
    private const int HealthStep = 450;

    public RouteSample() : this("panel_minimapselect", "1-7", wins: 3) { }

    public string Key => key;

    public Task Open()
    {
        var adventure = AdventureStageModel.Begin(OfflineSession.StageNumbered(stageNumber));
        var squad = HurtSquad();

        // Starts at 1 because the last win is left to Open: with three wins, GoOn runs twice.
        for (var win = 1; win < wins; win++)
            GoOn(adventure, squad);

        // The choice is looked up and shown while the won stage is still the current one; only
        // then is that stage cleared.
        var next = AdventureStageModel.GetNextAdvStagesByAdvStageId(adventure.CurrentAdvStageId);
        UiManager.Instance.OpenPanel<Panel_MinimapSelect>().Setup(next, squad, fromBattle: false);
        adventure.ClearAdvStage(adventure.CurrentAdvStageId);
        return Task.CompletedTask;
    }

    /// <summary>The player's formation, its first hero fallen, with others waiting on the ship.</summary>
    public static CBattleSceneConfig HurtSquad()
    {
        OfflineSession.Recruit(Heroes);
        var squad = CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(-1);

        // OfType leaves out empty slots, so the index counts heroes and the fallen one is the
        // first hero present, whatever the slot.
        foreach (var (index, hero) in squad.heroesInfoArr.OfType<SpawnHeroInfo>().Index())
            squad.heroesRetainInfoDic[hero.heroId] = new HeroRetainedInfo { id = hero.heroId, hp = index * HealthStep };

        return squad;
    }

    private static void GoOn(AdventureStageModel adventure, CBattleSceneConfig squad)
    {
        // The last of the following stages is taken as the way to go. Both ids are read before the
        // model moves on.
        var (won, next) = (adventure.CurrentAdvStageId, AdventureStageModel.GetNextAdvStagesByAdvStageId(adventure.CurrentAdvStageId)[^1]);

        adventure.ClearAdvStage(won);
        adventure.ChooseAdvStage(won, next);
        Array.ForEach(AdventureStageModel.ChangesOf(won, ADV_STAGE_SITUATION_TYPE_13.STAGE_CLEAR), adventure.ApplyChangesAdvStage);
        Array.ForEach(AdventureStageModel.ChangesOf(next, ADV_STAGE_SITUATION_TYPE_13.STAGE_ENTER), adventure.ApplyChangesAdvStage);

        // The buff goes on the squad, not the model, and a stage whose effect is not in the table
        // adds none.
        if (Tables.SkillEffectBasicTable[Tables.CampaignStageBattleMapTable15.Require(next).skill_eff_id] is { } buff)
            squad.stageBuffList.Add((buff.id, buff.Duration));
    }
}

internal sealed class OneWayRouteSample() : RouteSample("panel_minimapselect_one_way", "3-5", wins: 4);

internal sealed class SquadChangeSample() : ScreenSample("piece_changebattlehero", () =>
    Piece_ChangeBattleHero.Open(RouteSample.HurtSquad()));

internal sealed class MapInfoSample() : ScreenSample("piece_mapinfo", () => Piece_MapInfo.Open(OfflineSession.StageNumbered("3-5")));

internal sealed class TextListSample() : ScreenSample("piece_txtlist", () => Piece_TxtList.Open(
    Words.Of("COMMON_POPUP_TITLE_TEXT"),
    [.. Tables.SkillEffectBasicTable.Values.Where(effect => effect.flag_advstg_remain).Select(effect => effect.description)]));

internal sealed class EnlargedMinimapSample() : ScreenSample("pop_minimap", () =>
{
    AdventureStageModel.Begin(OfflineSession.StageNumbered("1-7"));

    var popup = CPopupModel.Current.Open<CMinimapPopupPresenter>(CConstants.PopupTag.BattleMinimap, blockLayerUse: false)!;
    popup.ObserveExit().Subscribe(_ => popup.ClosePopup()).AddTo(popup);
});
