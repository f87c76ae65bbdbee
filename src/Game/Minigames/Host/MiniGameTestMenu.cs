using Kav.Assets;

namespace Kav.Minigames;

/// <summary>In Dev and Qa builds, switches for game, mode and zone beside the choices that follow the comic.</summary>
public sealed class MiniGameTestMenu : Component
{
    [Child("tgl_Game")]
    private List<Toggle> gameIndexToggleBtns = null!;

    [Child("tgl_Mode")]
    private List<Toggle> gameTypeToggleBtns = null!;

    [Child("tgl_Zone")]
    private List<Toggle> stageToggleBtns = null!;

    protected override void OnCreated()
    {
        var user = CUserInfo.Instance;

        if (!Const.IsInternalBuild)
        {
            Object.SetActive(false);
            return;
        }

        SetToggleBtns(gameIndexToggleBtns, user.MiniGameIdx, user.SetMiniGameIdx);
        SetToggleBtns(gameTypeToggleBtns, user.MiniGameType, user.SetMiniGameType);
        SetToggleBtns(stageToggleBtns, user.MiniGameStage, user.SetMiniGameStage);
    }

    private void SetToggleBtns(List<Toggle> toggles, int chosen, Action<int> choose)
    {
        toggles[chosen].IsOn = true;

        foreach (var (index, toggle) in toggles.Index())
            toggle.Values.Where(isOn => isOn).Subscribe(_ => choose(index)).AddTo(this);
    }
}

/// <summary>A developer's stand-in for a minigame: two buttons that go back to the scanner as its winner or its loser.</summary>
public sealed class TestButtonController : Component
{
    [Child("btn_Win")]
    private Button BtnWin = null!;

    [Child("btn_Lose")]
    private Button BtnLose = null!;

    public static void BackToScanWinClick() => BackToScan(isWin: true);

    public static void BackToScanLoseClick() => BackToScan(isWin: false);

    protected override void OnStarted()
    {
        (BtnWin.Action, BtnLose.Action) = (BackToScanWinClick, BackToScanLoseClick);
        CUserInfo.Instance.SetIsPlayingMiniGame(true);
    }

    private static void BackToScan(bool isWin)
    {
        CUserInfo.Instance.SetIsMiniGameWin(isWin);
        CSceneModel.Current.SetNextScene(SceneType.Scan);
    }
}
