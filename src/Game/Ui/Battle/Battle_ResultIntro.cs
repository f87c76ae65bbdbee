using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>The banner that tells how a battle has ended.</summary>
public sealed class Battle_ResultIntro : UiBase
{
    private const int VictoryMs = 1110;
    private const int DefeatMs = 1250;

    private SceneObject trs_clear = null!;
    private SceneObject trs_fail = null!;

    public static Battle_ResultIntro Open() => UiManager.Instance.OpenPanel<Battle_ResultIntro>();

    /// <param name="isLeg">Whether the way goes on at once, and leaves no time for a whole fanfare.</param>
    public Task ShowVictory(bool isLeg = false) => Show(trs_clear, isLeg ? "sting.leg" : "sting.victory", VictoryMs);

    public Task ShowDefeat() => Show(trs_fail, "sting.defeat", DefeatMs);

    public override void OnEscape() { }

    private async Task Show(SceneObject banner, string sound, int milliseconds)
    {
        banner.SetActive(true);
        Sounds.Play(sound);
        await this.Delay(milliseconds, Clock.Scaled);

        banner.SetActive(false);
        OnHide(0);
    }
}
