namespace Kav.Minigames.Shooter;

/// <summary>What lies between the sea and the shared HUD: the joypad, the bomb's flash, the count-in and the two banners.</summary>
public sealed class SeaPanel : Component
{
    public const string Address = "ui/minigame/Panel_Shooter";

    [Child("trs_JoyPad")]
    public CTTJoyPad JoyPad = null!;

    [Child("trs_CounterHook")]
    public SceneObject CounterHook = null!;

    [Child("sp_Ready")]
    public CountIn readyAnimation = null!;

    [Child("sp_Complete")]
    public SceneObject completeText = null!;

    [Child("sp_Fail")]
    public SceneObject failText = null!;

    [Child("sp_Flash")]
    private SceneObject bombFlashEffect = null!;

    /// <summary>The flash plays from its start whenever it is switched on, and hides itself.</summary>
    public void Flash()
    {
        bombFlashEffect.SetActive(false);
        bombFlashEffect.SetActive(true);
    }
}

/// <summary>What an animation can call at its end to take its object away.</summary>
public sealed partial class CTTAnimationEvent : Component
{
    [TemplateMember]
    public void AnimationComplete() => Object.SetActive(false);
}
