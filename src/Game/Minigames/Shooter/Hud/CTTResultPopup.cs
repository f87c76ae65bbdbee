using Kav.Assets.Data;
using Kav.Features.Scanner;
using Kav.Sound;

namespace Kav.Minigames.Shooter;

/// <summary>
/// A result for a scene that does without the host's. It sends its own report, so a round that ends through the host never shows it.
/// </summary>
public sealed class CTTResultPopup : Component
{
    public const string Address = "ui/minigame/Panel_ShooterResult";

    [Child("Collection_Card")]
    private List<MiniGameMedalCard> collectionResultCardList = null!;

    [Child("sp_Lost")]
    private SceneObject loseTextBg = null!;

    [Child("txt_Result")]
    private Label resultText = null!;

    private Button btn_Next = null!;
    private int _medal;

    private static CUserInfo User => CUserInfo.Instance;

    /// <param name="medal">What <see cref="CTTMain.GetMedalStatus"/> says.</param>
    public void ShowPopup(int medal)
    {
        (_medal, resultText.Text, btn_Next.Action) = (medal, "", CheckNextScene);
        collectionResultCardList.ForEach(card => card.Object.SetActive(false));
        Object.SetActive(true);
        CheckResult().Forget();
    }

    public void CheckNextScene()
    {
        var arrival = new CCollectionSceneConfig { hasNewMedal = true, newMedalStatus = _medal };

        if (!User.IsPlayingMiniGame)
            CTTMain.ResetGame();
        else if (User.CurrentCollectionStatus < _medal)
            CSceneModel.Current.SetNextScene(SceneType.Collection, arrival);
        else
            CSceneModel.Current.SetNextScene(SceneType.Scan);
    }

    /// <summary>The card's template calls this as each medal comes down.</summary>
    [TemplateMember]
    internal void OnMedalLands(int medal) => Sounds.Play($"ui.star.{Math.Min(medal, _medal)}");

    private async Task CheckResult()
    {
        if (User.IsPlayingMiniGame)
            await this.Send(MiniGameRound.ReportOf(_medal));

        MenuComplete();
    }

    private void MenuComplete()
    {
        resultText.Text = Words.Of(_medal > 0 ? "SHOOTER_RESULT_FOUND" : "SHOOTER_RESULT_NOTHING");
        loseTextBg.SetActive(_medal == 0);
        collectionResultCardList[_medal].Show(CollectionIconData.Current.GetCurrentScannerCollectionSprite(), User.CurrentCollectionStatus);
    }
}
