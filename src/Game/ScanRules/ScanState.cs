namespace Kav.ScanRules;

/// <summary>What the scanner remembers from one spin to the next.</summary>
public sealed class ScanState
{
    public int scanType;
    public long seq;
    public int currentScanMode;
    public int nextScanMode;
    public int totalBet;
    public int lineCount;
    public int freescanBaseCount;
    public int freescanRemainCount;
    public int freescanTotalAward;
    public int freescanReconnectCount;

    /// <summary>Stops to use in place of random ones, one for each reel.</summary>
    public int[]? reelBeforePredictionArray;

    public bool forceJackpot;
    public Dictionary<string, object> featuredMap = [];

    public ScanState Clone()
    {
        var copy = (ScanState)MemberwiseClone();
        copy.reelBeforePredictionArray = reelBeforePredictionArray?.ToArray();
        copy.featuredMap = new(featuredMap);
        return copy;
    }
}
