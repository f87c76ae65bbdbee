using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.Features.Lobby;

/// <summary>Dwindle on the bridge, who remarks on the card in the middle and makes small talk when poked.</summary>
public sealed class LobbyPilot : UiComponent
{
    private const float FadeSeconds = 0.2f;

    private Button btn_Dwindle = null!;
    private Image sp_Mascot = null!;
    private UiClips trs_Bubble = null!;
    private Label txt_Say = null!;
    private Tween? _typing;
    private int _chats;

    public float LettersPerSecond { get; set; } = 70;

    /// <summary>Dialogs and lessons bring a Dwindle of their own, and there is only one.</summary>
    private static bool IsElsewhere =>
        UiManager.Instance.HasOpenPopups || EntryTutorialManager.Instance is { IsDoingTutorial: true } or { IsScannerTutorial: true };

    public void Say(string line, PilotMood mood = PilotMood.Glowing)
    {
        sp_Mascot.Show($"mascot/{NameOf(mood)}");
        txt_Say.Text = line;
        txt_Say.VisibleLetters = 0;
        trs_Bubble.Play(ClipSet.Hit);

        _typing?.Kill();
        _typing = this.Count(0, line.Length, line.Length / LettersPerSecond, Clock.Unscaled, Type, Ease.Linear);

        void Type(long letters) => txt_Say.VisibleLetters = (int)letters;
    }

    /// <summary>Says a line with a hop and a sound, for what must not be missed.</summary>
    public void Exclaim(string line, PilotMood mood)
    {
        Say(line, mood);
        sp_Mascot.Object.Get<UiClips>()!.Play(ClipSet.Hit);
        Sounds.Play($"dwindle.{NameOf(mood)}");
    }

    protected override void OnCreated() => btn_Dwindle.Action = Chat;

    protected override void OnUpdate() =>
        Object.GetOrAdd<UiGroup>().Alpha += (IsElsewhere ? -1 : 1) * Time.UnscaledDelta / FadeSeconds;

    private static string NameOf(PilotMood mood) => mood.ToString().ToLowerInvariant();

    private void Chat()
    {
        var lines = Tables.ClientStringTable.Values.Where(row => row.key.StartsWith("LOBBY_CHAT_", StringComparison.Ordinal)).ToList();
        Exclaim(lines[_chats++ % lines.Count].value, PilotMood.Glowing);
    }
}

/// <summary>How brightly Dwindle burns.</summary>
public enum PilotMood
{
    Blazing,
    Glowing,
    Flickering,
}
