using Game.Tests.Screens;
using Kav.App;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Minigames;
using Kav.DevTools.Samples;
using Kav.Features.Campaign;
using Kav.Features.Tutorial;

namespace Soak.Presses;

/// <summary>Where the presses begin: a sample screen, or a room of the game with one of the sample saves.</summary>
internal sealed record Entrance(string Name, Func<Task> Open, SampleSave? Save = null)
{
    private static readonly Dictionary<string, Action<CSceneModel>> Rooms = new()
    {
        ["lobby"] = static scenes => scenes.SetNextScene(SceneType.Lobby),
        ["map"] = static scenes => scenes.SetNextScene(
            SceneType.Campaign, new CCampaignSceneConfig { spaceId = CUserInfo.Instance.CurrentSpaceId }),
        ["bridge"] = static scenes => scenes.SetNextScene(
            SceneType.Campaign, CCampaignSceneConfig.ToBridge(NextStage.space_id, NextStage.stage_id)),
        ["battle"] = static scenes => scenes.SetNextScene(
            SceneType.Battle, CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(NextStage.stage_id)),
        ["match3"] = scenes => Play(scenes, "match3"),
        ["runner"] = scenes => Play(scenes, "runner"),
        ["shooter"] = scenes => Play(scenes, "shooter"),
        ["bricks"] = scenes => Play(scenes, "bricks"),
    };

    public static List<Entrance> All { get; } =
    [
        .. from save in Enum.GetValues<SampleSave>()
           from room in Rooms
           select new Entrance($"{save}-{room.Key}".ToLowerInvariant(), () => GoTo(room.Value), save),
        .. from sample in TypeFinder.Make<IScreenSample>()
           where sample is not IPreview
           select new Entrance(sample.Key, sample.Open),
    ];

    private static CampaignStage13Data NextStage =>
        CCampaignUtils.SuggestStage(CUserInfo.Instance.CurrentSpaceId) ?? Tables.CampaignStageTable13.Values.Last();

    /// <summary>Begins there in a new loop.</summary>
    public Task Enter()
    {
        EntryTutorialManager.Instance.SkipsUnasked = true;

        if (Save is { } save)
            StockedSave.Write(save);

        OfflineSession.LogIn();

        if (Save is not null)
            LabPlayers.SkipGuides();

        UiBoot.RunStandalone();
        CApplicationManager.Place();
        return Open();
    }

    private static async Task GoTo(Action<CSceneModel> change)
    {
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(false);
        change(CSceneModel.Current);
        await CSceneModel.Current.Switching;

        // The cards of a battle are worth a press only once the first is ready.
        if (CSceneModel.Current.CurrentSceneType == SceneType.Battle)
            await GameLoop.Current.Until(static () => BattleManager.Instance is { State: BattleManager.GameState.Playing } battle
                && battle.HeroList.Exists(static hero => hero.activeSkillArr is [var skill, ..] && skill.IsCooltimeConditionSatisfy()));
    }

    private static void Play(CSceneModel scenes, string game)
    {
        MiniGameEntry.Choose(MiniGameEntry.Named(game).Index, mode: 0, zone: 0);
        scenes.SetNextScene(SceneType.MiniGame);
    }
}
