using Engine.Hosting;
using Kav.App;
using Kav.Features.Tutorial;

namespace Game.Tests.App;

/// <summary>The game on a computer: started as a player starts it, as often as a test likes, on one data folder.</summary>
internal sealed class Installation : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("installation-");
    private GameLoop? _loop;

    public Pilot Pilot { get; private set; } = null!;

    public LogRecorder Log { get; } = new();

    public ManualTime Calendar { get; } = new();

    /// <summary>Seeds the dice of the next start.</summary>
    public int Seed { get; set; }

    /// <summary>Whether a newcomer comes straight to the lobby, with the tutorial skipped.</summary>
    public bool SkipsTutorial { get; init; } = true;

    public static bool IsInLobby => CSceneModel.Current is { CurrentSceneType: SceneType.Lobby, Switching.IsCompleted: true }
        && Panel_Login.Opened == null;

    /// <summary>The files of settings and saves, by name. Set, they are all that is left there; caches stay.</summary>
    public SortedDictionary<string, byte[]> Files
    {
        get => new(_folder.EnumerateFiles().ToDictionary(file => file.Name, file => File.ReadAllBytes(file.FullName)));
        set
        {
            foreach (var file in _folder.EnumerateFiles())
                file.Delete();

            foreach (var (name, bytes) in value)
                File.WriteAllBytes(PathOf(name), bytes);
        }
    }

    public string PathOf(string file) => Path.Combine(_folder.FullName, file);

    /// <param name="prepare">Runs in the new loop, before the game does.</param>
    /// <param name="start">Runs in place of the game's own start.</param>
    public void Start(Action? prepare = null, Action? start = null)
    {
        Quit();
        _loop = new GameLoop(Calendar, Seed, _folder.FullName);
        Pilot = new Pilot(_loop);
        EntryTutorialManager.Instance.SkipsUnasked = SkipsTutorial;
        prepare?.Invoke();
        (start ?? GameStart.Run)();
    }

    /// <summary>As somebody who has seen the prologue and agreed to the terms.</summary>
    public void StartAgreed(Action? prepare = null) => Start(() =>
    {
        (UIPrologueView.IsPrologueSeen, Preferences.UserAgreement) = (true, true);
        prepare?.Invoke();
    });

    public void TapThroughTitle()
    {
        Pilot.Tap("btn_Skip");
        Pilot.Tap("\"Agree\"");
        Pilot.Tap("btn_GameStart");
    }

    public void ReachLobby()
    {
        Pilot.RunUntil(() => IsInLobby, () => "the lobby has not come");

        if (Log.Errors is [var error, ..])
            throw new InvalidOperationException($"On the way to the lobby: {error}");
    }

    public void CloseDailyGift()
    {
        Pilot.Tap("popup_attendanceevent/btn_Close");
        Pilot.WaitUntilGone("popup_attendanceevent");
    }

    /// <summary>Waits for a system dialog with that title, and presses one of its buttons.</summary>
    public void Answer(string title, string button)
    {
        Pilot.WaitFor($"\"{title}\"");

        // Who reads the question does not press at once.
        Pilot.Run((float)Hand.Look);
        Pilot.Tap($"{Popup_System.Key}/\"{button}\"");
    }

    /// <summary>Types the word without which nothing is given up, and says yes.</summary>
    public void ConfirmLoss()
    {
        Pilot.WaitFor("inputtxt_Confirm_Field");
        Pilot.Type("erase");
        Pilot.Tap($"{Popup_System.Key}/btn_Comp#1");
    }

    public void Quit()
    {
        _loop?.Dispose();
        _loop = null;
    }

    public void Dispose()
    {
        Quit();
        Log.Dispose();
        _folder.Delete(recursive: true);
    }
}
