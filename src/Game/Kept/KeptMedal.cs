namespace Kav.Kept;

/// <summary>A minigame's medal.</summary>
internal sealed class KeptMedal
    : KeptKind<CUpdateMinigameResultProtocolParameter, CUpdateMinigameResultProtocolResponse, CGetScannerInfoProtocolResponse>
{
    protected override string? SubjectOf(CUpdateMinigameResultProtocolParameter request) =>
        request.result_stat > 0 ? $"medal {request.scan_id} {request.collection_id} {request.result_stat}" : null;

    protected override string? Note(CUpdateMinigameResultProtocolParameter request, string? earlier) =>
        NoteOf(User.GetScannerInfoById(request.scan_id)?.TicketCount.CurrentValue);

    protected override ProtocolParameterBase<CGetScannerInfoProtocolResponse> Question(CUpdateMinigameResultProtocolParameter request) =>
        new CGetScannerInfoProtocolParameter { scan_id = request.scan_id };

    protected override async Task<CUpdateMinigameResultProtocolResponse?> Recall(
        CUpdateMinigameResultProtocolParameter request, CGetScannerInfoProtocolResponse now, string? note)
    {
        if (now.collections.ElementAtOrDefault(request.collection_id)?.status >= request.result_stat)
            return new() { result = true };

        // Some servers give back at the login the ticket of a round that has brought nothing. This one has, and costs it after all.
        if (note == NoteOf(now.ticket_count - 1)
            && await Network.Peek(new CLoginMinigameProtocolParameter { scan_id = request.scan_id, collection_id = request.collection_id })
                is { has_error: false })
            User.GetScannerInfoById(request.scan_id)?.SetTicketCount(now.ticket_count - 1);

        return null;
    }

    protected override bool IsRefusal(CUpdateMinigameResultProtocolResponse reply) => !reply.result;

    protected override string? Tell(CUpdateMinigameResultProtocolParameter request, CUpdateMinigameResultProtocolResponse reply) =>
        Words.Of($"LATE_REPORT_MEDAL_{request.result_stat}");

    /// <param name="tickets">How many were left when the round had been paid for.</param>
    /// <returns>These, and the player's experience, which grows with each spin: only spins win further tickets.</returns>
    private static string NoteOf(long? tickets) => $"{tickets} {User.LevelExp.Value}";
}
