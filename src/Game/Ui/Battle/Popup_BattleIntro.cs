namespace Kav.Ui.Battle;

/// <summary>The stage's number, name and goal, before the heroes enter.</summary>
public sealed class Popup_BattleIntro : UiPopup
{
    private const int TitleMs = 1080;
    private const int AdventureTitleMs = 1340;

    private SceneObject trs_title = null!;
    private SceneObject trs_normal = null!;
    private SceneObject trs_special = null!;
    private SceneObject trs_adventure = null!;
    private Label txt_stageNumber = null!;
    private Label txt_specialStageNumber = null!;
    private Label txt_advStageNumber = null!;
    private Label txt_stageName = null!;
    private Label txt_line = null!;

    protected override string? OpeningSound => "story.page";

    protected override string? ClosingSound => null;

    public override bool PopupEscapeKeyAvailable() => false;

    /// <param name="line">What stands below the name.</param>
    public static Popup_BattleIntro Open(string line)
    {
        var intro = (Popup_BattleIntro)UiManager.Instance.OpenPopupWithoutFade("popup_battleintro", CanvasType.Popup);
        intro.txt_line.Text = line;
        return intro;
    }

    public Task ShowNormalTitle(string stageName, string stageNum) => Show(trs_normal, txt_stageNumber, stageName, stageNum, TitleMs);

    public Task ShowSpecialTitle(string stageName, string stageNum) =>
        Show(trs_special, txt_specialStageNumber, stageName, stageNum, TitleMs);

    public Task ShowAdventureTitle(string stageName, string stageNum) =>
        Show(trs_adventure, txt_advStageNumber, stageName, stageNum, AdventureTitleMs);

    private async Task Show(SceneObject block, Label number, string stageName, string stageNum, int milliseconds)
    {
        (number.Text, txt_stageName.Text) = (stageNum, stageName);
        block.SetActive(true);
        trs_title.SetActive(true);
        await this.Delay(milliseconds, Clock.Scaled);
    }
}
