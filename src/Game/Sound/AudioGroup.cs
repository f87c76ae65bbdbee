namespace Kav.Sound;

/// <summary>A kind of sound that the player can switch off as a whole.</summary>
public enum AudioGroup
{
    BGM,
    VOICE,
    AFX,
    UI,
}

/// <summary>The groups of the game's mixer, by their names there.</summary>
public enum MixerGroup
{
    BGM,
    Layer1,
    Layer2,
    Layer3,
    Cockpit,
    UI,
    Ambient,
    Battle,
    Persona,
    Hero,
    Enermy,
    Mini_SFX,
    Voice,
}

/// <summary>The sounds that all controls share.</summary>
public enum CommonAudioType
{
    Btn_Home,
    Btn_Normal,
    Btn_Back,
    Btn_Icon,
    Btn_Tab,
    Btn_Side,
    Btn_Toggle,
    Slider_ChangeValue,
}

public static class MixerGroupExtentions
{
    public static AudioGroup ToAudioGroup(this MixerGroup group) => group switch
    {
        MixerGroup.BGM => AudioGroup.BGM,
        MixerGroup.UI => AudioGroup.UI,
        MixerGroup.Voice => AudioGroup.VOICE,
        _ => AudioGroup.AFX,
    };
}
