using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Campaign;
using Kav.Features.Lobby;

namespace Game.Tests.Screens;

/// <summary>
/// A practised player, who knows his way and means every press: he presses a button as soon as he sees it, and again in his rhythm
/// until that has counted.
/// </summary>
internal sealed class BriskPlayer : IDisposable
{
    private const float LongestSearch = 60;
    private const float LongestTry = 15;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("brisk-");
    private readonly GameLoop _loop;
    private readonly Pilot _pilot;
    private readonly double _rhythm;
    private readonly bool _usesEnter;
    private double _nextPress;

    /// <param name="pace">How often he presses in a second.</param>
    /// <param name="usesEnter">Whether he leaves the gold buttons to the Enter key, with his other hand on the mouse.</param>
    public BriskPlayer(double pace, bool usesEnter)
    {
        (_rhythm, _usesEnter) = (1 / pace, usesEnter);
        _loop = new GameLoop(new ManualTime(), dataFolder: _folder.FullName);
        _pilot = new Pilot(_loop);
        StockedSave.Write(SampleSave.Middle);
        OfflineSession.LogIn();
        LabPlayers.SkipGuides();
        OfflineSession.Cheat(static server =>
        {
            (server.User.minerals, server.User.dnas) = (50_000_000, 1_000_000);
            (server.User.special_pieces, server.User.equip_boxes) = (5000, 5000);
        });
        UiBoot.RunStandalone();
    }

    /// <summary>What he does, and where he begins.</summary>
    public static Dictionary<string, (Action Enter, string[] Buttons)> Errands { get; } = new()
    {
        ["lab"] = (() => Enter(ContentType.Lab),
        [
            "btn_LevelUp", "btn_LevelUp", "btn_LevelUp", "btn_Next", "btn_LevelUp", "btn_Next", "btn_LevelUp", "btn_SoulDive", "btn_Back",
            "btn_LevelUp", "tgl_Menu@GEARS", "btn_AutoEquipGear", "tgl_Menu@LEVEL", "btn_LevelUp",
        ]),
        ["shop"] = (() => Enter(ContentType.Shop),
            ["btn_Buy#7", "btn_Ok", "btn_Buy#7", "btn_Ok", "btn_Buy#7", "btn_Ok", "btn_Buy#8", "btn_Ok"]),
        ["fabricator"] = (() => Enter(ContentType.Capsule),
            ["BTN_Persona1", "btn_Pull", "btn_Skip", "btn_Collect", "BTN_Equipment1", "btn_Pull", "btn_Skip", "btn_Collect"]),
        ["scanner"] = (() => RiggedScans.EnterScanner(),
            ["btn_Comp", "btn_Less", "UI_ScanBtn/Button", "btn_More", "UI_ScanBtn/Button", "UI_ScanBtn/Button", "panel_scanhud/btn_Back"]),
        ["battle"] = (EnterMap,
            ["trs_stage_8/btn_Stage", "btn_Battle", "btn_Pause", "btn_endBattle", "btn_Comp#1", "trs_stage_8/btn_Stage"]),
        ["dialogs"] = (() => Enter(ContentType.Lobby),
            ["btn_Comp", "btn_Profile", "btn_Profile_ImageSet", "btn_Comp#2", "btn_Profile_NameSet", "btn_Comp#2", "popup_profile/btn_Close"]),
    };

    public int Presses { get; private set; }

    /// <summary>Presses that did nothing.</summary>
    public int Lost { get; private set; }

    /// <summary>Seconds from his first press on a button to the one that counted.</summary>
    public (double Seconds, string Button) LongestWait { get; private set; }

    public void Do(string errand)
    {
        var (enter, buttons) = Errands[errand];

        enter();
        _pilot.Finish(CSceneModel.Current.Switching);
        Array.ForEach(buttons, Press);
    }

    public void Dispose()
    {
        _loop.Dispose();
        _folder.Delete(recursive: true);
    }

    private static void EnterMap() =>
        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = CUserInfo.Instance.CurrentSpaceId });

    private static void Enter(ContentType room) =>
        CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { destContent = room, entryContent = ContentType.Lobby });

    private void Press(string selector)
    {
        var target = _pilot.WaitFor(selector, LongestSearch);
        var (first, counts) = (Math.Max(Time.Unscaled, _nextPress), false);

        using var clicks = UiEvents.Current.ClickedAny.Subscribe(clicked => counts |= clicked == target);
        using var strokes = target.Get<Button>()?.Clicked.Subscribe(_ => counts = true);

        for (; !counts; Presses++)
        {
            _pilot.RunUntil(() => Time.Unscaled >= _nextPress);
            _nextPress = Time.Unscaled + _rhythm;

            if (_usesEnter && UiManager.MainButton?.Object == target)
                _pilot.Strike(Key.Enter);
            else
                _pilot.TapAt(Sight.VisiblePart(target).Centre);

            Lost += counts ? 0 : 1;

            // Whoever gets nowhere stops and thinks.
            if (!counts && Time.Unscaled - first > LongestTry)
                _pilot.Run(1);
        }

        if (Time.Unscaled - first > LongestWait.Seconds)
            LongestWait = (Time.Unscaled - first, selector);
    }
}
