using Kav.Features.Scanner;

namespace Kav.Features.Classic.Scanner;

/// <summary>What a new Captain level pays.</summary>
public sealed class Data_PopupScanLevelUp : ISetData
{
    public int level;
    public int rewardFuel;

    /// <summary>The new fuel cap; 0 or less if it stays.</summary>
    public int maxFuel;
}

/// <summary>The scanner's level-up as a popup of its own. However it is closed, its reward goes to the scanner once.</summary>
public sealed class Popup_ScanLevelUp : UiPopup
{
    private Piece_ScanLevelUp trs_Info = null!;
    private Button btn_Collect = null!;
    private Data_PopupScanLevelUp? _waiting;

    public override void SetData(ISetData data)
    {
        var reward = _waiting = (Data_PopupScanLevelUp)data;
        trs_Info.SetData(new Data_PieceScanLevelUp { level = reward.level, rewardFuel = reward.rewardFuel, maxFuel = reward.maxFuel });
    }

    public override Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        if (_waiting is { } reward)
            CScanUIPresenter.Find()?.LevelUpComplete(reward.rewardFuel, reward.maxFuel);

        _waiting = null;
        return base.OnHideAsync(duration, finished);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Collect.Action = () => OnHideAsync().Forget();
    }
}
