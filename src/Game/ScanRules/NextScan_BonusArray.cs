namespace Kav.ScanRules;

/// <summary>A block of fifteen cells that fills up during free scans, with the two text forms it is kept in.</summary>
public class NextScan_BonusArray
{
    public int arrayIndex;
    public bool isOpen;
    public NextScan_BonusArraySymbol[] symbols = [];
    public bool isCombine;
    public NextScan_BonusArraySymbol[] finalSymbols = [];
    public bool isRetrigger;

    /// <summary>Reads what <see cref="Serialize"/> wrote.</summary>
    public static NextScan_BonusArray Parse(string text, int index, bool isOpen) =>
        new() { arrayIndex = index, isOpen = isOpen, symbols = [.. text.Split('|').Select(NextScan_BonusArraySymbol.Parse)] };

    /// <summary>Reads what <see cref="SerializeBonusArray"/> wrote; a bad text changes nothing.</summary>
    public void DeSerialize(int index, string text)
    {
        if (text.Split('%') is not [var open, var cells, var combine, var finalCells, ..])
            throw new FormatException($"A bonus array has four parts: {text}");

        (arrayIndex, isOpen, symbols, isCombine, finalSymbols) =
            (index, bool.Parse(open), ParseShown(cells), bool.Parse(combine), ParseShown(finalCells));
    }

    public void CopyToFinalSymbols() => finalSymbols = [.. symbols.Select(cell => cell.Clone())];

    /// <summary>The final cells in full, for the next spin.</summary>
    public string Serialize() => string.Join('|', finalSymbols.Select(cell => cell.Serialize()));

    /// <summary>The cells before and after merging, for the screen.</summary>
    public string SerializeBonusArray() => $"{isOpen}%{Shown(symbols)}%{isCombine}%{Shown(finalSymbols)}";

    private static string Shown(NextScan_BonusArraySymbol[] cells) => string.Join('|', cells.Select(cell => cell.Serialize2()));

    private static NextScan_BonusArraySymbol[] ParseShown(string text) => [.. text.Split('|').Select(NextScan_BonusArraySymbol.ParseShown)];
}

/// <summary>A bonus array as a screen reads it from the state's featured map.</summary>
public sealed class CScanBonusArray : NextScan_BonusArray
{
    public CScanBonusArray(int index, string text) => DeSerialize(index, text);
}

/// <summary>One cell of a bonus array.</summary>
public sealed class NextScan_BonusArraySymbol
{
    public int symbolIndex;
    public int symbolId;
    public int payout;

    /// <summary>How the cell is held: 0 free, 1 filled by this spin, 2 held since an earlier one.</summary>
    public int holdState;

    public static NextScan_BonusArraySymbol Parse(string text, int index) => text.Split(',') is [var id, var pay, var hold, ..]
        ? new() { symbolIndex = index, symbolId = int.Parse(id), payout = int.Parse(pay), holdState = int.Parse(hold) }
        : throw new FormatException($"A bonus cell has three numbers: {text}");

    public static NextScan_BonusArraySymbol ParseShown(string text, int index) => text.Split(',') switch
    {
        ["0"] => new() { symbolIndex = index },
        [var id, var pay, ..] => new() { symbolIndex = index, symbolId = int.Parse(id), payout = int.Parse(pay) },
        _ => throw new FormatException($"A filled bonus cell has two numbers: {text}"),
    };

    public string Serialize() => $"{symbolId},{payout},{holdState}";

    public string Serialize2() => symbolId == 0 ? "0" : $"{symbolId},{payout}";

    public NextScan_BonusArraySymbol Clone() => (NextScan_BonusArraySymbol)MemberwiseClone();

    /// <summary>Swallows another cell, taking its symbol and adding its payout.</summary>
    public void Combine(NextScan_BonusArraySymbol source)
    {
        if (source.symbolId == 0)
            return;

        symbolId = source.symbolId;
        payout += source.payout;
        holdState = 1;
        source.Clear();
    }

    public void Clear() => symbolId = payout = holdState = 0;
}
