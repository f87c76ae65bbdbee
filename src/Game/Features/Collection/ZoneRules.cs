namespace Kav.Features.Collection;

/// <summary>Which zones of a scanner can be played, by their medals.</summary>
public static class ZoneRules
{
    /// <summary>How many zones are shown: those with a medal, and with a ticket the next one.</summary>
    public static int Shown(IReadOnlyList<int> medals, bool hasTicket) =>
        Math.Min(medals.Count(medal => medal > 0) + (hasTicket ? 1 : 0), CCollectionZone.Count);

    /// <summary>The zone to suggest: the newest, or once that has a medal, the first with the poorest. -1 if none is shown.</summary>
    public static int Suggested(IReadOnlyList<int> medals, bool hasTicket)
    {
        var newest = Shown(medals, hasTicket) - 1;
        return newest < 0 || medals[newest] == 0 ? newest : Math.Max(0, medals.Take(newest).ToList().IndexOf(medals.Min()));
    }
}
