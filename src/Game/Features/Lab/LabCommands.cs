using Kav.Features.Adventure;

namespace Kav.Features.Lab;

/// <summary>How the lab's buttons reach the server.</summary>
public static class LabCommands
{
    /// <summary>A press this soon after the last purchase is the second half of a double click.</summary>
    private const double DoubleClickSeconds = 0.25;

    /// <summary>True if a saved adventure waits. The player is then asked to give it up, and the caller stops.</summary>
    public static bool StopsForAdventure() => CAdventureSaveManager.Instance.ShowSaveNoticeForReset();

    /// <summary>The same for a whole button: its action runs only while no saved adventure waits.</summary>
    public static Action Guarded(Action action) => () =>
    {
        if (!StopsForAdventure())
            action();
    };

    /// <summary>Sends a command that costs something, with the input locked. Null if it was not sent, or refused, or lost.</summary>
    public static async Task<TResponse?> Buy<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse
    {
        var till = GameLoop.Current.Service<Till>();

        if (Time.Unscaled - till.LastSale < DoubleClickSeconds || StopsForAdventure())
            return null;

        till.LastSale = Time.Unscaled;
        using var busy = EventSystemScope.Lock();
        return await sender.Send(request);
    }

    private sealed class Till
    {
        public double LastSale = double.NegativeInfinity;
    }
}
