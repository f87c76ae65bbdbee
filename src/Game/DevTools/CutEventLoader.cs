/*
 * Plays a single comic outside the game's own flow, for --comic or as a screen sample. Show puts
 * the loader and a key listener on a backdrop; the loader plays the comic when it is created, and
 * R calls Play again, which replaces the player.
 */
using Kav.Features.CutEvents;

namespace Kav.DevTools;

internal sealed record ComicOption()
    : StartOption("comic", "ID", "Plays that comic of the story, the tutorial or a minigame. R starts it anew.")
{
    public override void Apply(Launch launch, string value)
    {
        // The tables must be loaded first, since the check below looks the id up in them and the
        // refusal lists their keys.
        Tables.LoadPackaged();

        if (!int.TryParse(value, out var eventId) || Tables.CutEventTable13[eventId] is null)
            throw new FormatException($"There is no comic '{value}'. These are: {string.Join(' ', Tables.CutEventTable13.Keys)}.");

        launch.Start = () =>
        {
            OfflineSession.LogIn();
            UiBoot.RunStandalone();
            CutEventLoader.Show(eventId);
        };
    }
}

/// <summary>
/// The first id is looked up when the sample is shown, so the tables need not be loaded when it is
/// constructed.
/// </summary>
internal sealed class ComicSample() : Samples.ScreenSample("CutEventFrame", () => CutEventLoader.Show(Tables.CutEventTable13.Keys.First()));

/// <summary>Plays one comic over the lobby's backdrop, for those who write comics.</summary>
public sealed class CutEventLoader(int eventId) : MonoBase
{
    public CutEventSystemManager Player { get; private set; } = null!;

    public static CutEventLoader Show(int eventId)
    {
        var backdrop = Template.Instantiate("ui/dev/backdrop", Canvas.Create("Backdrop").Object);
        var loader = new CutEventLoader(eventId);

        backdrop.Add(loader);
        backdrop.Add(new CCutEventTestSceneManager(loader));
        return loader;
    }

    public void Play()
    {
        // The old player goes first, or two would be there at once after R.
        if (Player != null)
            Player.DestroySceneObject();

        // An id without a row in the minigame table plays as a campaign comic.
        var type = Tables.CutEventMinigameTable[eventId] is null ? CUT_EVENT_TYPE.CAMPAIGN : CUT_EVENT_TYPE.MINIGAME;
        Player = CutEventSystemManager.Create();
        Player.Setup(eventId, CutEventSystemManager.DefaultConfig, type);
    }

    protected override void OnCreated() => Play();
}

/// <summary>Starts the loader's comic anew when R is pressed.</summary>
public sealed class CCutEventTestSceneManager(CutEventLoader loader) : Component
{
    public void ReloadCurrentScene() => loader.Play();

    protected override void OnUpdate()
    {
        if (InputState.Current.WasPressed(Key.R))
            ReloadCurrentScene();
    }
}
