using Engine.Animation;
using Kav.Assets.Data;
using Kav.Features.Scanner;
using Kav.Kept;
using Kav.Sound;

namespace Kav.Minigames;

/// <summary>The result reads the round from the player's state, so its record is empty.</summary>
public sealed class Data_MiniGameResultNew : ISetData;

/// <summary>The end of a round: it reports the medal, shows its card and the score, and leads back to the collection map.</summary>
public sealed class MiniGameResultNew : UiPiece
{
    public const string Key = "piece_minigameresult";

    private const string GloryAddress = "ui/minigame/Hud_MiniGameGlory";

    [Child("Collection_Card")]
    private List<MiniGameMedalCard> collectionResultCardList = null!;

    [Child("sp_Won")]
    private UiRect winTextBg = null!;

    [Child("sp_Lost")]
    private UiRect loseTextBg = null!;

    [Child("txt_Result")]
    private Label resultText = null!;

    [Child("txt_Score")]
    private Label scoreText = null!;

    private UiRect trs_Strip = null!;
    private Label txt_Unsaved = null!;
    private SceneObject? _glory;
    private Task _report = Task.CompletedTask;
    private bool _isSaved;
    private bool _leadsOn;

    /// <summary>Fires when the result of a round played alone is closed, which leads nowhere by itself.</summary>
    public static Subject<Unit> ClosedAlone => GameLoop.Current.Service<AloneSignal>().Closed;

    private static CUserInfo User => CUserInfo.Instance;

    private static bool HasNewMedal => User.MiniGameResult > User.CurrentCollectionStatus;

    private Popup_MessageBox Box => (Popup_MessageBox)parentPanel!;

    internal static MessageBoxInfo Dialog() =>
        new(Words.Of("MINIGAME_RESULT_TITLE"), "", new Vector2(875, 671), new ButtonInfo(Words.Of("COMMON_CLOSE_TEXT")))
        {
            str_PieceName = Key,
            pieceData = new Data_MiniGameResultNew(),
        };

    public override void SetData(ISetData data)
    {
        (_isSaved, _leadsOn) = (true, true);
        ResetSetUI();
        _report = Report();
        Object.Get<Animator>()!.Play("open", 0);
    }

    // The button, the corner and the back key all hide the box, and so does a dialog that takes its place.
    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        base.OnHide(duration, finished);
        CloseMenu();
    }

    protected override void OnDisabled()
    {
        if (_glory != null)
            _glory.Destroy();

        base.OnDisabled();
    }

    private void ResetSetUI()
    {
        foreach (var card in collectionResultCardList)
            card.Object.SetActive(false);

        trs_Strip.Object.SetActive(false);
        txt_Unsaved.Object.SetActive(false);
        Box.ShowMood(User.MiniGameResult > 0 ? "mascot/blazing" : "mascot/flickering");
    }

    /// <summary>Sent as the box opens, which cannot be closed before the answer is there.</summary>
    private async Task Report()
    {
        User.SetIsMiniGameOver(true);

        if (!User.IsPlayingMiniGame)
            return;

        var request = MiniGameRound.ReportOf(User.MiniGameResult);
        var reply = await this.Report(request, Words.Of("MINIGAME_RESULT_TITLE"), reason => reason);

        // The server calls a round without a medal no result.
        _isSaved = request.result_stat == 0 || reply is { has_error: false, result: true };
        _leadsOn = reply is not null;
    }

    /// <summary>The template calls this when the box has unfolded.</summary>
    [TemplateMember]
    internal void OnFinished() => MenuComplete().Forget();

    private async Task MenuComplete()
    {
        await _report;

        var medal = User.MiniGameResult;

        collectionResultCardList[medal].Show(
            CollectionIconData.Current.GetCurrentScannerCollectionSprite(), _isSaved ? User.CurrentCollectionStatus : medal);
        winTextBg.Object.SetActive(medal > 0);
        loseTextBg.Object.SetActive(medal == 0);
        resultText.Text = Words.Of($"MINIGAME_RESULT_MEDAL_{medal}");
        scoreText.SetNumber(User.MiniGameScore, CMiniGameLoader.ScoreFormat);
        trs_Strip.Object.SetActive(true);

        // A report without a reply is kept for the next login.
        txt_Unsaved.Object.SetActive(_leadsOn && !_isSaved);

        if (medal == 0)
            Sounds.Play("dwindle.flickering");
    }

    /// <summary>The card's template calls this as each medal comes down.</summary>
    [TemplateMember]
    internal void OnMedalLands(int medal)
    {
        Sounds.Play($"ui.star.{medal}");
        this.PlayHit();

        if (medal != MiniGameRound.Gold)
            return;

        _glory = Template.Instantiate(GloryAddress, Box.Object);
        _glory.SiblingIndex = 1;
    }

    private void CloseMenu()
    {
        if (!_leadsOn)
            return;

        _leadsOn = false;
        UiManager.Instance.TouchEffectVisible(true);
        MiniGameSoundBase.ClearSfx();

        if (!User.IsPlayingMiniGame)
            ClosedAlone.OnNext(Unit.Default);
        else if (CSceneModel.Current.Switching.IsCompleted)
            ReturnToMap(_isSaved && HasNewMedal);
    }

    private static void ReturnToMap(bool hasNewMedal)
    {
        // The stopped game stays in sight until the loading screen has covered it.
        CSceneModel.Current.OnLoadingScreenShowedObservable.Take(1).Subscribe(_ => CMiniGameLoader.HideLoadedMiniGameScene());
        CSceneModel.Current.SetNextScene(
            SceneType.Collection, new CCollectionSceneConfig { hasNewMedal = hasNewMedal, newMedalStatus = User.MiniGameResult });
    }

    private sealed class AloneSignal
    {
        public Subject<Unit> Closed { get; } = new();
    }
}
