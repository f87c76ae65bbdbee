using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

/// <summary>One reel of the scanner. It never moves: its three cells open on the symbols of the model's result.</summary>
public sealed partial class CScanReelPresenter : Presenter<CScanReelView>
{
    private static NextScan_Result Played => CScanModel.Current.Scan_Result!;

    private static IEnumerable<int> Rows => Enumerable.Range(0, ScanSpaceSimulator.RowCount);

    private int Index => View.ReelIndex;

    private CScanSymbolAction[] Cells => View.SymbolActions;

    /// <summary>The paying lines that reach this reel.</summary>
    private IEnumerable<NextScan_LinePayout> Lines => Played.linePayouts.Where(line => line.position.Length > Index);

    private IEnumerable<int> ScatterRows => Rows.Where(row => Played.scatterPayouts?.position.Contains(CellNumber(row)) == true);

    /// <summary>The rows that stay while the window is cleared: the scatters of a win that is yet to be shown.</summary>
    private IEnumerable<int> SparedRows => Played.freescan is { isStart: true } ? ScatterRows : [];

    public void Setup() => View.InitUI();

    /// <param name="scatterFlag">Whether a scatter counts as no hit.</param>
    public bool IsHitIcon(int index, bool scatterFlag) => Lines.Any(line => RowOf(line) == index) || (!scatterFlag && IsScatterIcon(index));

    public bool IsScatterIcon(int index) => SymbolAt(index) == ICON_SCATTER_ID;

    /// <summary>Whether a cell on one of the first two reels has a symbol that the other one lacks.</summary>
    public bool IsGarbageIcon(int index, out int symbolIndex) =>
        (symbolIndex = SymbolAt(index)) is not (ICON_EMPTY or ICON_SCATTER_ID)
        && !Played.reels[(Index + 1) % 2].playlines.Contains(symbolIndex);

    public bool HasEventMark(int index) => CScanModel.Current.EventInfo?.reel?[Index, index] == 1;

    /// <summary>Counts on all reels up to that one.</summary>
    public int GetScatterCount(int reelIndex) => Count(ICON_SCATTER_ID, reelIndex);

    /// <inheritdoc cref="GetScatterCount"/>
    public int GetJackpotCount(int reelIndex) => Count(ICON_JACKPOT_ID, reelIndex);

    public void DelaySound(bool flag) => View.DelaySound?.SetActive(flag);

    public void SpawningOn(int targetPos) => Cells[targetPos].SpawningOn();

    public void AllSpawningOn() => OnCells(Rows, cell => cell.SpawningOn());

    public void SpawningOff() => OnCells(Rows, cell => cell.ProcessStart(ICON_EMPTY, skipIconAppear: true));

    public void PlaySpawningDelay(int delayNum) => OnCells(Rows, cell => cell.SpawningDelayOn(delayNum));

    public void IconOff(int index) => Cells[index].IconOff();

    public void ReelIconOff() => OnCells(Rows, cell => cell.IconOff());

    public void ReelIconOffWithOutScatter() => OnCells(Rows.Except(SparedRows), cell => cell.IconOff());

    public void BridgeIconOff() => Dismiss(RowsShowing(ICON_BRIDGE_ID));

    public void JackpotIconOff() => Dismiss(RowsShowing(ICON_JACKPOT_ID));

    public void NoHitIconDrop() => Dismiss(Rows.Except(SparedRows).Where(row => !Cells[row].IconAction));

    /// <inheritdoc cref="IsHitIcon"/>
    public void NoHitIconOff(bool scatterFlag)
    {
        foreach (var row in Rows.Where(row => !IsHitIcon(row, scatterFlag)))
        {
            Cells[row].DisappearPlay(scatterHitFlag: false);
            PayBoxDisappear(row);
        }
    }

    public void GarbageIconOff()
    {
        foreach (var row in Rows)
        {
            if (IsGarbageIcon(row, out var symbol))
                Cells[row].DisappearPlay(scatterHitFlag: false);
            else
                View.PayBox[row].SetBox(symbol);
        }
    }

    // A scatter on a reel that went out unopened counts all the same, so it has to be shown now.
    public void ScatterIconHit() => OnCells(ScatterRows, cell =>
    {
        cell.Reveal(ICON_SCATTER_ID);
        cell.HitIconPlay();
    });

    public void ScatterIconDisappear() => OnCells(ScatterRows, cell => cell.DisappearPlay(scatterHitFlag: true));

    /// <summary>Flies every cell that has won to its counter; a wild goes with the last line through it.</summary>
    public void HitIconMove()
    {
        foreach (var row in Rows)
        {
            var line = SymbolAt(row) == ICON_WILD_ID ? Lines.LastOrDefault(line => RowOf(line) == row) : null;
            HitIconMoveToPosition(line?.symbolId ?? SymbolAt(row), row);
        }
    }

    public void HitIconMoveToPosition(int symbolId, int position)
    {
        if (Cells[position].IconAction)
            Cells[position].MoveToHud2(symbolId);
    }

    public void HitIconMoveToCenter(int position)
    {
        if (Cells[position].IconAction)
            Cells[position].MoveToCenter();
    }

    public void HitEventIconMove(int position) => Cells[position].MoveToEventTarget();

    private static int Count(int symbol, int lastReel) =>
        Played.reels.Take(lastReel + 1).Sum(reel => reel.playlines.Count(shown => shown == symbol));

    private int SymbolAt(int row) => Played.reels[Index].playlines[row];

    private int RowOf(NextScan_LinePayout line) => line.position[Index];

    private int CellNumber(int row) => Index * ScanSpaceSimulator.RowCount + row;

    private IEnumerable<int> RowsShowing(int symbol) => Rows.Where(row => SymbolAt(row) == symbol);

    private void Dismiss(IEnumerable<int> rows) => OnCells(rows, cell => cell.DisappearPlay(scatterHitFlag: false));

    private void OnCells(IEnumerable<int> rows, Action<CScanSymbolAction> act)
    {
        foreach (var row in rows)
            act(Cells[row]);
    }
}
