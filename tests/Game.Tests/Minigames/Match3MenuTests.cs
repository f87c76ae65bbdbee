using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Minigames;
using Kav.Features.Scanner;
using Kav.Minigames;
using Kav.Minigames.Match3;

namespace Game.Tests.Minigames;

/// <summary>The menus that a scene of the match-3 can have of its own, in place of the host's.</summary>
public sealed class Match3MenuTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0, 2, 3, SceneType.Collection)]
    [InlineData(2, 2, 1, SceneType.ScanNew)]
    [InlineData(0, 0, 0, SceneType.ScanNew)]
    public void The_result_menu_reports_the_medal_marks_new_ones_and_leads_on(int held, int medal, int marks, SceneType next)
    {
        Start(held, medal);

        var menu = Show("MenuComplete");

        menu.OnFinished();
        _game.Pilot.Run(1);
        Assert.Equal(Math.Max(held, medal), _game.Server.SelectUserScanner(_game.User.CurrentScannerIdx)!.collection_stat[0]);
        Assert.Equal(marks, menu.Object.Tree().Count(mark => mark.ActiveInHierarchy && mark.Name.StartsWith("trs_New", StringComparison.Ordinal)));
        Assert.Contains(Words.Of(medal > 0 ? "MATCH3_FOUND" : "MATCH3_NOTHING_FOUND"), Sight.TextsOf(menu.Object));
        Assert.Contains($"{LevelManager.THIS.Score}", Sight.TextsOf(menu.Object));

        menu.CloseMenu();
        _game.Pilot.RunUntil(() => CSceneModel.Current.CurrentSceneType == next);
        Assert.Equal(medal > held, CSceneModel.Current.TryGetParam<CCollectionSceneConfig>(out var config) && config.newMedalStatus == medal);
    }

    private void Start(int held, int medal)
    {
        _game.Loop.ClaimThread();
        MiniGameEntry.Named("match3").StartAlone(mode: 0, zone: 0);
        TemplateLibrary.Current.Define("scenes/Collection", "<scene/>");
        TemplateLibrary.Current.Define("scenes/ScanNew", "<scene/>");
        OfflineSession.SendAtOnce(new CLoginScanProtocolParameter { scan_id = _game.User.CurrentScannerIdx });
        OfflineSession.Cheat(server =>
        {
            var scanner = server.SelectUserScanner(_game.User.CurrentScannerIdx)!;

            (scanner.ticket_count, scanner.collection_stat[0]) = (1, held);
        });
        OfflineSession.SendAtOnce(new CLoginMinigameProtocolParameter { scan_id = _game.User.CurrentScannerIdx, collection_id = 0 });
        _game.User.SetCurrentCollectionStatus(held);
        _game.User.SetMiniGameCheatResult(medal + 1);
        _game.Pilot.RunUntil(() => LevelManager.THIS.IsOver);
    }

    private static AnimationEventManager Show(string name)
    {
        const string Card = "<state id='UI_MG_Collection_Result'/><sp_Bronze/><sp_Silver/><sp_Gold/>";
        const string Marks = "<trs_NewBronze/><trs_NewSilver/><trs_NewGold/>";

        TemplateLibrary.Current.Define("menu", $"""
            <trs at="fill">
              <trs name="{name}" at="fill" is="AnimationEventManager">
                <trs name="Collection_Card:0" is="MiniGameMedalCard">{Card}</trs>
                <trs name="Collection_Card:1" is="MiniGameMedalCard">{Card}{Marks}</trs>
                <trs name="Collection_Card:2" is="MiniGameMedalCard">{Card}{Marks}</trs>
                <trs name="Collection_Card:3" is="MiniGameMedalCard">{Card}{Marks}</trs>
                <txt_Result/><txt_Score/>
              </trs>
            </trs>
            """);

        var menu = MiniGameRound.AddScreen("menu", LevelManager.THIS.Object).InChildren<AnimationEventManager>()!;

        menu.match3main = LevelManager.THIS.Object;
        return menu;
    }
}
