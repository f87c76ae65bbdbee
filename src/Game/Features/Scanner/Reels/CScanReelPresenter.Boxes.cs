using Kav.Features.Scanner.Effects;
using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

// The boxes that frame the cells of a line, and the light that joins them.
public sealed partial class CScanReelPresenter
{
    /// <summary>Frames this reel's cell of every line.</summary>
    public void PayBoxAnimation2()
    {
        foreach (var line in Lines)
            View.PayBox[RowOf(line)].SetBox(line.symbolId);
    }

    public void PayHitAnimation(int index, bool isJackpotSymbol)
    {
        if (!isJackpotSymbol)
            View.PayBox[index].PlayHit();

        Cells[index].HitIconPlay();
    }

    /// <summary>Lights this reel's cell of every line of more than that many hits.</summary>
    public void PlayBoxDelay(int delayNum)
    {
        foreach (var line in Lines.Where(line => line.hitCount > delayNum))
            Light(line);
    }

    /// <summary>A line over a bridge is one reel longer than its count of hits says. This lights its last cell.</summary>
    public void LightBridgedLines()
    {
        foreach (var line in Lines.Where(line => line.hitCount <= Index))
        {
            View.PayBox[RowOf(line)].SetBox(line.symbolId);
            Light(line);
        }
    }

    /// <summary>The symbols that the first two reels share wait for a third.</summary>
    public void PayBoxDelayFirstTwoReel()
    {
        foreach (var row in Rows)
        {
            if (IsGarbageIcon(row, out var symbol) || symbol == ICON_SCATTER_ID)
                continue;

            if (symbol == ICON_JACKPOT_ID)
                Cells[row].HitIconPlay();
            else
                View.PayBox[row].PlayDelay(1);
        }
    }

    /// <summary>One step of a line that is drawn cell by cell.</summary>
    /// <param name="nextIndex">The line's row on the next reel; -1 on its last.</param>
    public async Task PayBoxAnimation(int index, int nextIndex, int resourceType)
    {
        await Cells[index].GetActiveSync();
        View.PayBox[index].SetBox(resourceType);
        Cells[index].IconAction = true;

        if (nextIndex < 0)
            return;

        var next = CScanModel.Current.ScanReelManager.Reels[Index + 1];

        if ((GetScatterCount(Index) >= 2 && next.SymbolAt(nextIndex) != ICON_BRIDGE_ID)
            || (Index >= FirstSlowReel && SoulLine?.hitCount >= Index))
            await next.Cells[nextIndex].GetActiveSync();
    }

    public void PayBoxDisappear(int position)
    {
        View.PayBox[position].PayLineDisAppearAnimation();
        View.PayLine[position].PayLineDisAppearAnimation();
    }

    public void ReelPayLineOff()
    {
        Array.ForEach(View.PayBox, box => box.PayLineOff());
        Array.ForEach(View.PayLine, line => line.PayLineOff());
    }

    // The line itself stays white: the boxes tell the symbols apart.
    private void Light(NextScan_LinePayout line)
    {
        var row = RowOf(line);
        PayHitAnimation(row, line.resourceType == USER_RESOURCE_TYPE_12.Jackpot);

        if (Index > 0)
            View.PayLine[row].SetLine((CScanPayLinePresenter.LineName)(row - line.position[Index - 1]), ICON_EMPTY);
    }
}
