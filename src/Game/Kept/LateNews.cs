namespace Kav.Kept;

/// <summary>What has come of requests that were sent late.</summary>
internal sealed class LateNews
{
    private readonly List<string> _arrived = [];
    private readonly List<string> _refused = [];

    public void Add(IKeptKind kind, IProtocolParameter request, IProtocolResponse reply)
    {
        if (kind.IsRefusal(reply))
            _refused.Add(CGameNetwork.Instance.Explain(request, reply));
        else if (kind.Tell(request, reply) is { } brought)
            _arrived.Add(brought);
    }

    /// <summary>Completes when the player has read it, at once if there is nothing to read.</summary>
    public async Task Tell(bool alsoWhatWaits)
    {
        List<string> parts = [];

        if (_arrived.Count > 0)
            parts.Add(Words.Of("TITLE_LATEREPORT_POPUP_DESC_1", string.Join('\n', _arrived)));

        if (_refused.Count > 0)
            parts.Add(Words.Of("LATE_REPORT_REFUSED", string.Join('\n', _refused)));

        if (alsoWhatWaits)
            parts.Add(Words.Of("LATE_REPORT_WAITING"));

        if (parts.Count == 0)
            return;

        var title = Words.Of(_arrived.Count > 0 ? "TITLE_LATEREPORT_POPUP_TITLE" : "LATE_REPORT_TROUBLE_TITLE");

        await CGameNetwork.Instance.Notices.Alert(title, string.Join("\n\n", parts), "TITLE_LATEREPORT_POPUP_BUTTON_OK");
    }
}
