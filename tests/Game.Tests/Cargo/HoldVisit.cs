using Engine.Hosting;
using Kav.DevTools.Samples;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Game.Tests.Cargo;

/// <summary>A player with a stocked hold and a full crew, who has gone from the lobby into the cargo.</summary>
public sealed class HoldVisit : IDisposable
{
    public HoldVisit(int gears = 48, int seed = 0, Action<HeadlessGame>? prepare = null)
    {
        Game = new HeadlessGame(seed);
        UiBoot.RunStandalone();
        Game.Send(new Kav.CAttendanceProtocolParameter());
        SampleHold.Stock(gears);
        SampleHold.Crew();
        prepare?.Invoke(Game);

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        Pilot.Finish(CSceneModel.Current.Switching);
        Pilot.Finish(LobbyDoors.Current.Find(ContentType.Cargo)!.Enter(null));
        Tap("\"Got it\"");
        Pilot.Run(0.6f);
    }

    public HeadlessGame Game { get; }

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public Panel_Cargo Cargo => UiManager.Instance.GetPanel<Panel_Cargo>()!;

    public Panel_CargoStorage Storage => Cargo.Object.InChildren<Panel_CargoStorage>()!;

    public RecyclingList Grid => Storage.Object.InChildren<RecyclingList>(includeInactive: true)!;

    public static bool Shows(string selector) => Sight.Find(selector) != null;

    public static string TextOf(string name) => Sight.Find(name)!.Get<Label>()!.PlainText;

    public static long NumberOf(string name) => long.Parse(TextOf(name).Replace(",", ""));

    /// <summary>Taps each in turn, and waits until what it started has ended.</summary>
    public void Tap(params string[] selectors)
    {
        foreach (var selector in selectors)
        {
            Pilot.Tap(selector);
            Settle();
        }
    }

    public void Settle()
    {
        Pilot.Frames(3);
        Pilot.RunUntil(() => !EventSystemManager.IsLock);
    }

    /// <summary>Scrolls to the first entry of the storage that fits, and taps it or one of its buttons.</summary>
    public void TapEntry(Func<GridModel_CargoStorageCell, bool> fits, string? button = null)
    {
        var index = Storage.CurrentModels.Index().First(entry => fits(entry.Item)).Index;

        Grid.ScrollTo(index);
        Pilot.Frames(2);

        var cell = Grid.Cells.First(shown => shown.Index == index).Root.Object;
        Pilot.Tap(button is null ? cell.InChildren<Button>()! : cell.FindByName<Button>(button)!);
        Settle();
    }

    /// <summary>Opens a wizard, selects the actors in these places, counted round and round, and goes on to the level.</summary>
    public void EnterWizard(Func<Task> open, IEnumerable<int> places)
    {
        Pilot.Finish(open());
        Settle();

        var cells = UiManager.Instance.GetSystemPopup(Popup_MessageBox.Key)!.Object.AllInChildren<ActorCell>();

        foreach (var place in places.Select(place => place % cells.Count).Distinct())
            cells[place].Object.Get<Button>()!.Click();

        Tap("\"Next\"");
    }

    public void Dispose() => Game.Dispose();
}
