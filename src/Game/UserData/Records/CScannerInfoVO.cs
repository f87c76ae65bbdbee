namespace Kav.UserData;

/// <summary>A scanner, and the minigame tickets it has given.</summary>
public sealed class CScannerInfoVO
{
    public int ScannerId;

    private readonly Amount<long> _ticketCount = new(0);

    public ReadOnlyReactiveProperty<long> TicketCount => _ticketCount;

    public void AddTicketCount(long change) => _ticketCount.Value += change;

    public void SetTicketCount(long count) => _ticketCount.Value = count;
}
