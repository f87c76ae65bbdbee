using Engine.Hosting;
using Game.Tests.Tutorial;
using Kav.App;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Features.Collection;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Kept;
using Kav.MockServer;

namespace Game.Tests.Journey;

// Single errands on a server that may fail. The traveller answers its questions, and gives up where an errand leads nowhere.
internal sealed partial class Traveller
{
    private const int LooksUntilGivenUp = 30;

    /// <summary>Long enough for a heartbeat.</summary>
    private const float FightSeconds = 21;

    private readonly List<(string Name, Func<bool> IsHeld)> _won = [];
    private bool _isOnErrand;

    /// <summary>Runs in each new loop, before the game does, and puts it on a server.</summary>
    public Action? Prepare { get; init; }

    /// <summary>What a player can do from the lobby. Each is over after one deed.</summary>
    public IReadOnlyDictionary<string, Action> Errands => new Dictionary<string, Action>
    {
        ["battle"] = () => Win(isAdventure: false),
        ["adventure"] = () => Win(isAdventure: true),
        ["medal"] = EarnMedal,
        ["scan"] = () =>
        {
            OpenZones();
            VisitScanner();
        },
        ["walls"] = () =>
        {
            OpenZones();
            ShootWalls();
        },
        ["draw"] = Draw,
        ["mail"] = ReadMail,
        ["shop"] = () =>
        {
            Enter(ContentType.Shop, "panel_shop");
            Press("btn_Buy#1");
            Agree();
            Press("btn_Ok");
        },
        ["cargo"] = () =>
        {
            Enter(ContentType.Cargo, "panel_cargo");
            Tap("tgl_Decomposition", "btn_AutoSelect", "btn_Decomposition");
            Agree();
        },
        ["heroes"] = () => Train(() => RaiseTogether([.. Squad.Take(2).Select(hero => LabActor.Of(hero)!)])),
        ["hero"] = () => Train(() => Buy(LabActor.Of(Squad.First())!, LAB_CATEGORY.LEVEL, "btn_LevelUp")),
    };

    private LogLevel LeastFault => Prepare is null ? LogLevel.Warning : LogLevel.Error;

    public void Begin() => Arrive();

    /// <summary>Does an errand as far as it leads, and comes home. False if it was given up.</summary>
    public bool Try(string errand)
    {
        var isDone = true;
        (_isOnErrand, _leavesAt, _hasArrived) = (true, Now + FirstVisit, () => Deeds.Count > 0);

        try
        {
            Errands[errand]();
        }
        catch (GivenUpException)
        {
            isDone = false;
        }

        _isOnErrand = false;
        ComeHome();
        return isDone;
    }

    /// <summary>A new login must bring all that the client has shown, and all that was won.</summary>
    public void Prove()
    {
        _past = Remember() with { IsCutShort = true };

        // What waits changes more than it adds: a medal's ticket has come back and goes again, and a win measures the squad anew.
        if (KeptRequests.Current.Waiting.Count > 0)
            _past = _past with { Holdings = [.. _past.Holdings.Where(line => !Is("tickets", line) && !Is("planets", line))] };

        Arrive();

        if (_won.FirstOrDefault(deed => !deed.IsHeld()) is { Name: { } lost })
            throw Fault($"{lost} was won and is lost");
    }

    private Exception Stuck(string what) => _isOnErrand ? new GivenUpException() : Fault(what);

    private void ComeHome()
    {
        Settle(move: PassTitle);
        GoHome();
    }

    private bool AnswersServer()
    {
        if (Prepare is null || !UiManager.Exists)
            return false;

        if (_isOnErrand && Panel_Login.Opened != null)
            throw new GivenUpException();

        if (InputLock.Current.IsLocked
            || (Sight.All($"{Popup_System.Key}/btn_Comp").Concat(Sight.All("popup_maintenance/btn_OK")).Select(Sight.OpenPoint)
                .FirstOrDefault(point => point is not null) is not { } button))
            return false;

        ReadScreen();
        Pilot.TapAt(button);
        Pilot.Run(SettleSeconds);
        return true;
    }

    private void Train(Action lesson)
    {
        Enter(ContentType.Lab, "panel_lab_main");
        lesson();
        Agree();
        Settle();
    }

    private void Win(bool isAdventure)
    {
        var stage = Tables.CampaignStageTable13.Values.First(stage => !User.HasUserClearedStage(stage.stage_id)
            && CCampaignUtils.IsAdventure(stage.stage_id) == isAdventure && stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE);
        var idleLooks = 0;

        OpenBridge(stage);
        Tap("btn_Change", "btn_Auto", "btn_Battle");
        Agree();
        Await(() => Sees("battle_result"), "the result", seconds: 900, () =>
        {
            if (Scene != SceneType.Battle && Pupil.IsFree && ++idleLooks > LooksUntilGivenUp)
                throw new GivenUpException();

            if (Pupil.IsFighting && !BattleManager.Instance.cheatWin && !isAdventure)
                Pilot.Run(FightSeconds);

            if (Pupil.IsFighting && !BattleManager.Instance.cheatWin)
            {
                BattleManager.Instance.cheatWin = true;
                _won.Add(isAdventure ? Leg(AdventureStageModel.Current!.CurrentAdvStageId) : (stage.title3, IsCleared));
            }

            Command(0);
        });
        Await(() => Scene != SceneType.Battle, "the way out of the battle", move: LeaveResult);
        Settle();

        bool IsCleared() => User.HasUserClearedStage(stage.stage_id);

        (string, Func<bool>) Leg(int id) => ($"{stage.title3}, {id}", () => IsCleared()
            || (CAdventureSaveManager.Instance.GetSaveData(AdventureSaveData_Minimap.Key, out AdventureSaveData_Minimap map)
                && map.clearedAdvStages.Contains(id)));
    }

    private void OpenZones()
    {
        Enter(ContentType.Scanner, "UI_CollectionMap");
        Await(() => OnScreen<CCollectionZonePresenter>().Count > 0 && OnScreen<CCollectionScannerItemPresenter>().Count > 0, "the zones");
        WatchZones();
    }

    private void EarnMedal()
    {
        OpenZones();

        var zone = OnScreen<CCollectionZonePresenter>().MinBy(zone => zone.CollectionStatus)!.CollectionId;
        var game = OnScreen<CCollectionScannerItemPresenter>().First(card => card.ScannerId == User.CurrentScannerIdx).MinigameId;
        var scenes = SceneManager.Current.All.Count;

        Tap($"\"{MiniGameZones.NameOf(game, zone)}\"");
        Await(() => CanTap("btn_Start"), "the minigame's cover");
        Press("btn_Start");
        Await(() => SceneManager.Current.All.Count > scenes && User.IsPlayingMiniGame, "the minigame");
        Pilot.Run(2);
        User.SetMiniGameCheatResult(Gold + 1);
        Await(() => Kav.Minigames.CMiniGameLoader.isShowMiniGameResult, "the round's end", seconds: 300);

        var scanner = User.CurrentScannerIdx;

        _won.Add(("a medal", () => MockCommonServer.Instance.SelectUserScanner(scanner)!.collection_stat[zone] == Gold));
        WatchZones();
    }

    private sealed class GivenUpException : Exception;
}
