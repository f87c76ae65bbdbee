using Engine.Hosting;

namespace Game.Tests.Screens;

/// <summary>
/// A headless game with its UI running and a few bare templates. It fails the test if a lock or an error is left at its end.
/// </summary>
internal sealed class UiBench : IDisposable
{
    private readonly HeadlessGame _game = new();

    public UiBench()
    {
        Ui = UiBoot.RunStandalone();

        foreach (var key in new[] { "panel_a", "panel_b" })
            Define(key, "<trs is='PlainPanel' at='fill'/>");

        Define("popup_framed", "<trs is='PlainPopup' at='fill'><trs name='PopupFrame' size='400'/></trs>");
        Define("popup_bare", "<trs is='PlainPopup' at='fill'/>");
        Define("piece_a", "<trs is='PlainPiece' size='100'/>");
        Define("piece_b", "<trs is='PlainPiece' size='100'/>");
    }

    public UiManager Ui { get; }

    public Pilot Pilot => _game.Pilot;

    public LogRecorder Log { get; } = new();

    public static void Define(string key, string xml) => TemplateLibrary.Current.Define(UiManager.AddressOf(key), xml);

    public static SceneObject Make(string xml)
    {
        TemplateLibrary.Current.Define("ui/widget", xml);
        return Template.Instantiate("ui/widget", UiManager.Instance.dicCanvas[CanvasType.Panel]);
    }

    /// <summary>Runs until every fade and opening is over.</summary>
    public void Settle() => Pilot.Run(1.2f);

    /// <summary>A way to answer: the back key, the corner button, or the label of a button.</summary>
    public void Answer(string way)
    {
        Settle();

        if (way == "back")
            Pilot.Strike(Key.Escape);
        else
            Pilot.Tap(way == "corner" ? "btn_Close" : $"\"{way}\"");

        Settle();
    }

    public void Dispose()
    {
        using (Log)
        using (_game)
        {
            Settle();
            Assert.Empty(Log.Errors);
            Assert.Equal(0, InputLock.Current.Count);
        }
    }
}

internal sealed record Note(string Text) : ISetData;

internal sealed class PlainPanel : UiBase
{
    public int Escapes { get; private set; }

    public ISetData? Data { get; private set; }

    public override void SetData(ISetData data) => Data = data;

    public override void OnEscape() => Escapes++;
}

internal sealed class PlainPopup : UiPopup
{
    public bool TakesEscape { get; set; } = true;

    public override bool PopupEscapeKeyAvailable() => TakesEscape;
}

internal sealed class PlainPiece : UiPiece
{
    public ISetData? Data { get; private set; }

    public override void SetData(ISetData data) => Data = data;
}
