using Engine.Hosting;
using Kav.Battle.Rules;
using Kav.DevTools.Samples;
using Kav.Features.Lab;
using Kav.Features.Lobby;

namespace Game.Tests.Lab;

/// <summary>A player with running screens in the lab, who taps and reads as a person would.</summary>
public sealed class LabVisit : IDisposable
{
    /// <summary>Long enough for numbers to stop rolling, and for the next press not to count as a double click.</summary>
    private const float SettleSeconds = 0.5f;

    /// <param name="prepare">Shapes the player before the lab opens; without it they are well stocked.</param>
    public LabVisit(int seed = 0, Action? prepare = null, CLobbySceneData? wish = null)
    {
        Game = new HeadlessGame(seed);
        Ui = UiBoot.RunStandalone();
        (prepare ?? LabPlayers.Stock)();
        wish ??= new() { destContent = ContentType.Lab, entryContent = ContentType.Lobby };
        CSceneModel.Current.SetNextScene(SceneType.Lobby, wish);
        Pilot.Finish(CSceneModel.Current.Switching);
        Pilot.Run(SettleSeconds);
    }

    public HeadlessGame Game { get; }

    public UiManager Ui { get; }

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public Panel_Lab_Main Lab => Panel_Lab_Main.Current!;

    public LabPage Page => Lab.Page!;

    public Panel_SoulDive Dive => Ui.GetPanel<Panel_SoulDive>()!;

    public static bool Shows(string selector) => Sight.Find(selector) != null;

    public static string Text(string selector) => string.Join(' ', Sight.All(selector).SelectMany(Sight.TextsOf));

    public static long Number(string selector) => CMiscFunc.ChangeStringToLong(Text(selector));

    public void Tap(params string[] selectors)
    {
        foreach (var selector in selectors)
        {
            Pilot.Tap(selector);
            Pilot.Run(SettleSeconds);
        }
    }

    public void Strike(Key key)
    {
        Pilot.Strike(key);
        Pilot.Run(SettleSeconds);
    }

    /// <summary>Presses the first button of the dialog that is open, if one is.</summary>
    public void Confirm()
    {
        if (!Shows("popup_messagebox"))
            return;

        Tap("popup_messagebox/btn_Comp");
        Pilot.RunUntil(() => !InputLock.Current.IsLocked);
    }

    public void Show(ACTOR_TYPE kind, long idx, LAB_CATEGORY tab = LAB_CATEGORY.LEVEL)
    {
        Lab.ShowActor(kind, idx);
        Page.ChangeTab(tab);
        Pilot.Run(SettleSeconds);
    }

    /// <summary>Opens the soul dive on this pair.</summary>
    public void Try(long heroIdx, long personaIdx)
    {
        Tap("btn_SoulDive");
        Confirm();
        Dive.InitSoulDive(heroIdx, personaIdx);
        Pilot.Run(SettleSeconds);
    }

    public void Dispose() => Game.Dispose();
}
