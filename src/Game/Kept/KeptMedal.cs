namespace Kav.Kept;

/// <summary>A minigame's medal.</summary>
internal sealed class KeptMedal
    : KeptKind<CUpdateMinigameResultProtocolParameter, CUpdateMinigameResultProtocolResponse, CGetScannerInfoProtocolResponse>
{
    protected override string? SubjectOf(CUpdateMinigameResultProtocolParameter request) =>
        request.result_stat > 0 ? $"medal {request.scan_id} {request.collection_id} {request.result_stat}" : null;

    /// <summary>The tickets that were left when this round had been paid for.</summary>
    protected override string? Note(CUpdateMinigameResultProtocolParameter request, string? earlier) =>
        $"{User.GetScannerInfoById(request.scan_id)?.TicketCount.CurrentValue}";

    protected override ProtocolParameterBase<CGetScannerInfoProtocolResponse> Question(CUpdateMinigameResultProtocolParameter request) =>
        new CGetScannerInfoProtocolParameter { scan_id = request.scan_id };

    protected override async Task<CUpdateMinigameResultProtocolResponse?> Recall(
        CUpdateMinigameResultProtocolParameter request, CGetScannerInfoProtocolResponse now, string? note)
    {
        if (now.collections.ElementAtOrDefault(request.collection_id)?.status >= request.result_stat)
            return new() { result = true };

        // A login gives back the ticket of a round that has brought nothing. This one has, and costs it after all.
        if (long.TryParse(note, out var left) && now.ticket_count > left
            && await Network.Peek(new CLoginMinigameProtocolParameter { scan_id = request.scan_id, collection_id = request.collection_id })
                is { has_error: false })
            User.GetScannerInfoById(request.scan_id)?.SetTicketCount(now.ticket_count - 1);

        return null;
    }

    protected override string? Tell(CUpdateMinigameResultProtocolParameter request, CUpdateMinigameResultProtocolResponse reply) =>
        reply.result ? Words.Of($"LATE_REPORT_MEDAL_{request.result_stat}") : null;
}
