using Kav.Features.Scanner;

namespace Kav.Minigames.Match3;

/// <summary>What the match-3's words and menus do when their animations and buttons call. The object's name says which it is.</summary>
public sealed partial class AnimationEventManager : Component
{
    private const int CountedPerFrame = 500;
    private const int GemsToGoOn = 12;

    /// <summary>While this is active, the result menu reports the medal. A scene that leaves the result to the host has none.</summary>
    public SceneObject? match3main;

    /// <summary>The gems with which a lost level can be played on. Nothing grants or spends any.</summary>
    public int Gems { get; set; }

    private static LevelManager Game => LevelManager.THIS;

    /// <summary>The object's animation has ended.</summary>
    [TemplateMember]
    public void OnFinished()
    {
        switch (Name)
        {
            case "MenuComplete":
                CUserInfo.Instance.SetIsMiniGameOver(true);
                Game.gameStatus = GameState.GameOver;
                ShowResult().Forget();
                break;
            case "MenuPause" when Game.gameStatus == GameState.Playing: Game.gameStatus = GameState.Pause; break;
            case "MenuFailed": TargetCheck(Game.Score >= Game.levelData.star1, 2); break;
            case "PrePlay":
                CloseMenu();
                Game.gameStatus = GameState.Tutorial;
                break;
            case "failed": Object.Parent!.SetActive(false); break;
            case "PreFailed" or "NoMoreMatches":
            case var _ when Name.Contains("gratzWord"): Object.SetActive(false); break;
        }
    }

    /// <summary>Shows the card of the round's medal, with the marks of those that are new.</summary>
    public void MenuComplete()
    {
        var cards = Object.AllInChildren<MiniGameMedalCard>(includeInactive: true);

        Object.FindByName<Label>("txt_Result")?.Text = Words.Of(Game.stars > 0 ? "MATCH3_FOUND" : "MATCH3_NOTHING_FOUND");
        Object.FindByName("sp_Lost")?.SetActive(Game.stars == 0);
        cards.ElementAtOrDefault(Game.stars)?.Show(
            Assets.Data.CollectionIconData.Current.GetCurrentScannerCollectionSprite(), CUserInfo.Instance.CurrentCollectionStatus);
    }

    public async Task MenuCompleteScoring()
    {
        var text = Object.FindByName<Label>("txt_Score");

        for (var shown = 0; shown <= Game.Score; shown += CountedPerFrame)
        {
            text?.SetNumber(shown);
            await this.NextFrame();
        }

        text?.SetNumber(Game.Score);
    }

    public void TargetCheck(bool check, int n)
    {
        Object.Find($"Image/TargetCheck{n}")?.SetActive(check);
        Object.Find($"Image/TargetUnCheck{n}")?.SetActive(!check);
    }

    public void CloseMenu()
    {
        var medal = Game.stars;

        if (Name == "MenuComplete" && CUserInfo.Instance.CurrentCollectionStatus < medal)
            CSceneModel.Current.SetNextScene(
                SceneType.Collection, new CCollectionSceneConfig { hasNewMedal = true, newMedalStatus = medal });
        else if (Name is "MenuComplete" or "MenuFailed")
            CSceneModel.Current.SetNextScene(SceneType.Scan);

        Object.SetActive(false);
    }

    public void Next() => CloseMenu();

    public void Play()
    {
        GameState? next = Name switch
        {
            "MenuPreGameOver" when Gems >= GemsToGoOn => GameState.WaitAfterClose,
            "MenuFailed" => GameState.Map,
            "MenuPlay" => GameState.PrepareGame,
            "MenuPause" => GameState.Playing,
            _ => null,
        };

        if (next is not (null or GameState.Map))
            CloseMenu();

        if (next is { } state)
            Game.gameStatus = state;
    }

    private async Task ShowResult()
    {
        if (match3main is { ActiveInHierarchy: true } && await this.Send(MiniGameRound.ReportOf(Game.stars)) is null)
            return;

        MenuComplete();
        await MenuCompleteScoring();
    }

    protected override void OnEnabled()
    {
        if (Name == "MenuComplete")
            Object.AllInChildren<MiniGameMedalCard>().ForEach(card => card.Object.SetActive(false));
    }
}
