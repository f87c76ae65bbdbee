using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CScanManager
{
    public GAMETYPE GetCurrentMode() => CScanModel.Current?.CurrentGameType ?? GAMETYPE.NORMAL;

    public void SpinClick(NextScan_Result result)
    {
        CScanModel.Current.status = GAMESTATUS.SPIN;
        m_ScanState = result.scanState;
    }
}

public sealed partial class CScanModel
{
    public void SetGameStatus(CScanConstans.GAMESTATUS next) => status = next;
}
