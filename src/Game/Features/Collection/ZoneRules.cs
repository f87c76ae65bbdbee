namespace Kav.Features.Collection;

/// <summary>Which zones of a scanner can be played, by their medals.</summary>
public static class ZoneRules
{
    /// <summary>How many zones are shown: those with a medal, and with a ticket the next one.</summary>
    public static int Shown(IReadOnlyList<int> medals, bool hasTicket) =>
        Math.Min(medals.Count(medal => medal > 0) + (hasTicket ? 1 : 0), CCollectionZone.Count);

    /// <summary>The zone to suggest: of those shown, the first with the poorest medal or none. -1 if no zone is shown.</summary>
    public static int Suggested(IReadOnlyList<int> medals, bool hasTicket) =>
        Enumerable.Range(0, Shown(medals, hasTicket)).DefaultIfEmpty(-1).MinBy(index => medals.ElementAtOrDefault(index));
}
