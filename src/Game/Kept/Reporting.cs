namespace Kav.Kept;

/// <summary>Reports of something earned, while the player waits for what it brings.</summary>
public static class Reporting
{
    /// <summary>
    /// Sends a report, and for want of an answer again for as long as the player likes. Null if they go back to the title instead, or
    /// have to: the next login finds out what the server knows, and sends the rest.
    /// </summary>
    /// <param name="tell">Puts the reason into words of the screen's own.</param>
    public static async Task<TResponse?> Report<TResponse>(
        this ILifetime screen, IProtocolParameter<TResponse> report, string title, Func<string, string> tell)
        where TResponse : IProtocolResponse
    {
        var network = CGameNetwork.Instance;

        while (true)
        {
            var reply = await Send(screen, report);

            if (ResultCodes.IsDecision(reply.rsp_code))
                return reply;

            if (network.HasEndedSession(reply))
                return null;

            if (!await screen.AsksAgain(title, tell(network.Explain(report, reply))))
            {
                CSceneModel.Current.MoveToLoginScene();
                return null;
            }
        }
    }

    /// <summary>Whether the player wants to try again.</summary>
    public static async Task<bool> AsksAgain(this ILifetime screen, string title, string text) => await UiManager.Instance
        .DisplaySystemDialogAsync(title, text, "BATTLE_SEND_AGAIN", "BATTLE_TO_LOBBY", onlyButtons: true).For(screen);

    private static async Task<TResponse> Send<TResponse>(ILifetime screen, IProtocolParameter<TResponse> report)
        where TResponse : IProtocolResponse
    {
        using var busy = EventSystemScope.Lock();
        return await CGameNetwork.Instance.SendForCode(report, SenderTells.Outages).For(screen);
    }
}
