using Engine.Graphics;
using Engine.Hosting;
using Kav.Sound;

namespace Kav.App;

/// <summary>Keeps the player's options, and applies and stores each the moment it changes.</summary>
public sealed class GameOptionManager : CMonoSingleton<GameOptionManager>
{
    public const string GameOptionPresetKey = "GameOptionPreset";
    public const string FullScreenKey = "FullScreen";

    public GameOptionPreset ActivePreset { get; private set; } = GameOptionPreset.OptionMedium();

    public GameOptionPresetType ActivePresetType => ActivePreset.PresetType;

    /// <summary>Whether the game fills the screen. Follows the window, which also has a key of its own for this.</summary>
    public Value<bool> FullScreen { get; } = new();

    /// <summary>Whether stored options had to give way to the defaults in this run.</summary>
    public bool WasUnreadable { get; private set; }

    public void ApplyToDevices()
    {
        StageLook.Current.Quality = ActivePreset.QualityLevel.Value;
        StageLook.Current.Shadows = ActivePreset.ShadowType.Value != ShadowType.Disable;

        if (IDisplay.Current is { } display && display.IsFullScreen != FullScreen.Value)
            display.IsFullScreen = FullScreen.Value;

        if (!SoundManager.Exists)
            return;

        foreach (var group in Enum.GetValues<AudioGroup>())
            SoundManager.Instance.SetEnable(group, (group == AudioGroup.BGM ? ActivePreset.BGMOn : ActivePreset.SFXOn).Value);
    }

    protected override void OnCreated()
    {
        LoadPreset();
        ActivePreset.Changed.Merge(FullScreen.Skip(1).AsUnitObservable()).Subscribe(_ =>
        {
            ApplyToDevices();
            SavePreset();
        }).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (IDisplay.Current is { } display)
            FullScreen.Value = display.IsFullScreen;
    }

    private void LoadPreset()
    {
        FullScreen.Value = Preferences.GetValue(FullScreenKey, false) || IDisplay.Current is { IsFullScreen: true };

        if (Preferences.GetValue(GameOptionPresetKey, "") is not { Length: > 0 } stored)
            return;

        if (GameOptionPreset.Parse(stored) is { } preset)
        {
            ActivePreset = preset;
            return;
        }

        WasUnreadable = true;
        SavePreset();
    }

    private void SavePreset()
    {
        Preferences.SetValue(GameOptionPresetKey, ActivePreset.ToJson());
        Preferences.SetValue(FullScreenKey, FullScreen.Value);
    }
}
