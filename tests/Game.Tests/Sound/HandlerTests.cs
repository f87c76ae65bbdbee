using Kav.Sound;
using GlobalSound = Kav.Sound.Global.SoundManager;

namespace Game.Tests.Sound;

public sealed class HandlerTests : SoundFixture
{
    private const AudioRefType SimpleUI = AudioRefType.SimpleUI;
    private const string Chime = "ui.mail";

    private readonly Canvas _canvas;

    public HandlerTests() => _canvas = new SceneObject("Canvas").Add<Canvas>();

    [Theory]
    [InlineData(false, 0, 1)]
    [InlineData(true, 1, 0)]
    public void A_button_sounds_on_release_or_for_as_long_as_it_is_held(bool isPointUpStop, int whileHeld, int afterRelease)
    {
        Control<Button>("btn_Go", new SoundHandler { refType = SimpleUI, isPointUpStop = isPointUpStop, strAudio = Chime });

        Hold(true);
        Assert.Equal(whileHeld, Playing.Length);

        Hold(false);
        Assert.Equal(afterRelease, Playing.Length);
    }

    [Theory]
    [InlineData(0, false, 2)]
    [InlineData(300, false, 1)]
    [InlineData(50, false, 2)]
    [InlineData(0, true, 1)]
    public void A_second_tap_soon_after_is_refused_only_by_its_gates(int throttle, bool isNotOverlap, int sounds)
    {
        Control<Button>(
            "btn_Go",
            new SoundHandler { refType = SimpleUI, throttleFirst = throttle, isNotOverlap = isNotOverlap, strAudio = Chime });

        Tap();
        Run(0.06f);
        Tap();

        Assert.Equal(sounds, Playing.Length);
    }

    [Fact]
    public void Objects_of_one_overlap_group_sound_once_and_fall_silent_when_switched_off()
    {
        var first = Humming("scan.spin");
        Humming("scan.hum");
        Assert.Equal(["scan.spin"], Playing);

        Run(0.1f);
        Humming("scan.near");
        Assert.Equal(["scan.spin", "scan.near"], Playing);

        first.Object.SetActive(false);
        Assert.Empty(Playing);

        static SoundHandler Humming(string sound) => new SceneObject("Reel").Add(
            new SoundHandler { audioEventData = $$"""{"strAudio":"{{sound}}"}""", isPlayOnAwake = true, isLoop = true, overlapGroup = 3 });
    }

    [Fact]
    public void A_held_sound_ends_when_its_button_disappears()
    {
        var button = Control<Button>("btn_Go", new SoundHandler { refType = SimpleUI, isPointUpStop = true, isLoop = true });
        Hold(true);
        Assert.Single(Playing);

        button.Object.SetActive(false);

        Assert.Empty(Playing);
    }

    [Fact]
    public void Sliders_and_gauges_sound_when_their_value_moves()
    {
        var slider = Control<Slider>("sld_Amount", Notches());
        var gauge = Control<Image>("sp_Gauge", Notches());
        Run(1);

        slider.Value = 0.5f;
        Assert.Equal([Chime], Playing);
        Run(1);

        gauge.Amount = 0.5f;
        Run(0.02f);
        Assert.Equal([Chime], Playing);

        static SoundHandler Notches() =>
            new() { refType = SimpleUI, commonAudioType = CommonAudioType.Slider_ChangeValue, strAudio = Chime };
    }

    [Theory]
    [InlineData("btn_Start", "ui.tap")]
    [InlineData("btn_close", "ui.back")]
    [InlineData("btn_Skip_no_snd", null)]
    public void A_button_without_a_handler_sounds_by_its_name(string name, string? sound)
    {
        Control<Button>(name);

        Tap();

        Assert.Equal(sound, Playing.SingleOrDefault());
    }

    [Fact]
    public void A_button_whose_handler_is_off_stays_silent()
    {
        Control<Button>("btn_Go", new SoundHandler { refType = SimpleUI, Enabled = false });

        Tap();

        Assert.Empty(Playing);
    }

    [Theory]
    [InlineData("tgl_Auto", true, 1)]
    [InlineData("tgl_Auto", false, 1)]
    [InlineData("tgl_Auto_no_snd", true, 0)]
    public void Installed_taps_reach_hidden_controls_and_sound_once_on_press(string name, bool isUsable, int sounds)
    {
        var toggle = Control<Toggle>(name);
        toggle.Interactable = isUsable;
        toggle.Object.SetActive(false);
        GlobalSound.InstallButtonTabSound(_canvas);
        GlobalSound.InstallButtonTabSound(_canvas);
        toggle.Object.SetActive(true);

        Hold(true);
        Assert.Equal(sounds, Playing.Length);

        Run(1);
        Hold(false);
        Assert.Empty(Playing);
    }

    [Fact]
    public void A_switch_sounds_like_where_it_goes()
    {
        Control<Toggle>("tgl_Auto").IsOn = false;

        foreach (var sound in new[] { "ui.switch.on", "ui.switch.off" })
        {
            Hold(true);
            Hold(false);
            Assert.Equal([sound], Playing);
            Run(1);
        }
    }

    private T Control<T>(string name, SoundHandler? handler = null)
        where T : UiComponent, new()
    {
        var control = new SceneObject(name, _canvas.Object).Add<T>();
        control.Rect.SizeDelta = new Vector2(200, 100);

        if (handler != null)
            control.Object.Add(handler);

        Run(0.02f);
        return control;
    }

    private void Hold(bool down)
    {
        InputState.Current.MovePointer(Vector2.Zero);
        InputState.Current.SetButton(PointerButton.Primary, down);
        Run(0.02f);
    }

    private void Tap()
    {
        Hold(true);
        Hold(false);
    }
}
