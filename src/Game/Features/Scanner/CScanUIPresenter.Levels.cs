namespace Kav.Features.Scanner;

// The fuel that a new Captain level pays, and the notice that the scanner's bonus has risen.
public sealed partial class CScanUIPresenter
{
    private const int BonusStep = 20;
    private const int RichestFrame = 80;

    private static readonly Vector2 RewardDialogSize = new(1000, 700);
    private static readonly Vector2 BonusDialogSize = new(1200, 400);

    /// <summary>Paid by the server, and not yet collected by the player.</summary>
    private CGetLevelUpRewardProtocolResponse? _waitingReward;

    private Task<CGetLevelUpInfoProtocolResponse?> _levelOnArrival = null!;

    public Task CheckLevelUp() => GetLevelUpInfo(_levelOnArrival, endsAuto: false);

    public async Task CheckScanLevelUp()
    {
        // There is one message box, and the notice would take the reward out of it.
        await this.Until(() => _waitingReward is null);

        if (!User.IsLeaderLevelUp)
            return;

        // Who comes from the lab has read it there, and only sees the frame rise.
        if (User.ToldScanMoreRate == User.ScanMoreRate)
            RaiseBonusRate();
        else
            UpdateScanLevelUp();
    }

    public void LevelUpComplete(int rewardFuel, int maxFuel)
    {
        const int fuels = (int)USER_RESOURCE_TYPE_12.Fuels;

        User.IsLevelUp = false;
        User.AddUserResource(fuels, rewardFuel);

        if (maxFuel > 0)
            User.CurrentFuelMaxChargingAmount.Value = maxFuel;

        if (!IsAlive)
            return;

        RefreshProfile(isLevelUp: true);
        _model.Counters?.UpdateChangeResource(fuels, rewardFuel, bigHit: false);
        Sound.Sounds.Play("reward.fuel");
    }

    public void UpdateScanLevelUp()
    {
        var notice = UiManager.Instance.DisplayDialog(
            Words.Of("SCAN_BET_INCREASE_TITLE"),
            CLabUtils.BetRateNews(User.ScanMoreRate),
            BonusDialogSize,
            Words.Of("COMMON_OK_TEXT"));

        // However it is closed, it has been read.
        notice.ObserveNotifyPopupOpen().Where(isOpen => !isOpen).Take(1).Subscribe(_ => RaiseBonusRate());
    }

    private static void RefreshProfile(bool isLevelUp) => Hud?.UpdateScanProfile(isLevelUp).Forget();

    private Task<CGetLevelUpInfoProtocolResponse?> AskForLevel() => this.SendUnasked(new CGetLevelUpInfoProtocolParameter());

    private async Task GetLevelUpInfo(Task<CGetLevelUpInfoProtocolResponse?> info, bool endsAuto)
    {
        // A scan between the two requests would bring a fuel count with the reward already in it.
        using var busy = EventSystemScope.Lock();

        if (await info is { fuel: > 0 })
            await GetLevelUpReward(endsAuto);
        else
            RefreshProfile(isLevelUp: false);
    }

    private async Task GetLevelUpReward(bool endsAuto)
    {
        if (await CGameNetwork.Instance.SendUnasked(new CGetLevelUpRewardProtocolParameter()) is not { } reward)
        {
            RefreshProfile(isLevelUp: false);
            return;
        }

        CollectWaitingReward();
        _waitingReward = reward;
        User.WaitingFuels += reward.reward_fuel;

        if (!IsAlive)
        {
            CollectWaitingReward();
            return;
        }

        UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo
        {
            windowSize = RewardDialogSize,
            str_PieceName = Piece_ScanLevelUp.Key,
            pieceData = new Data_PieceScanLevelUp
            {
                level = User.Level.Value,
                rewardFuel = reward.reward_fuel,
                maxFuel = reward.max_fuel,
                endsAuto = endsAuto,
            },
            mb_BtnInfos = [new ButtonInfo(Words.Of("SCAN_LEVELUP_POPUP_COLLECT"), CollectWaitingReward)],
        });

        CollectOnceClosed().Forget();
    }

    // The back key closes the dialog without its button.
    private async Task CollectOnceClosed()
    {
        var piece = UiManager.Instance.GetPiece(Piece_ScanLevelUp.Key);
        await this.Until(() => piece == null || !piece.IsShown);
        CollectWaitingReward();
    }

    private void CollectWaitingReward()
    {
        if (_waitingReward is not { } reward)
            return;

        _waitingReward = null;
        User.WaitingFuels = Math.Max(User.WaitingFuels - reward.reward_fuel, 0);
        LevelUpComplete(reward.reward_fuel, reward.max_fuel);
    }

    /// <summary>Shows the bonus rate in its frame. Until the player has read the notice of a new one, that is the rate before it.</summary>
    private void ShowBonusRate() =>
        ShowBonusRate("Frame", User.IsLeaderLevelUp ? Math.Max(User.ScanMoreRate - BonusStep, 0) : User.ScanMoreRate);

    private void ShowBonusRate(string state, int rate)
    {
        View.MoreRate = rate;
        View.MoreRateFrame.Play($"{state}_{Math.Min(rate, RichestFrame)}", 0);
    }

    private void RaiseBonusRate()
    {
        User.SetIsLeaderLevelUp(false);

        if (IsAlive)
            ShowBonusRate("Change", User.ScanMoreRate);
    }
}
