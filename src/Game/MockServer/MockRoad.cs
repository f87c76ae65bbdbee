namespace Kav.MockServer;

/// <summary>
/// The road to the offline server. Its replies outlast scene changes and ignore pauses. They come in the next frame, since nobody would
/// gain by a wait.
/// </summary>
public sealed class MockRoad : IServerRoad
{
    /// <summary>A developer setting: milliseconds that each answer takes, to see how the screens bear a slow line.</summary>
    public const string DelaySetting = "KAV_MOCK_DELAY_MS";

    /// <summary>Whether requests are answered within the call, to set a game up outside the frame loop.</summary>
    internal bool AnswersAtOnce { get; set; }

    public async Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
    {
        var sentIn = Time.Frame;
        var dueAt = Time.Unscaled + Settings.Current.GetInt(DelaySetting) / 1000.0;
        var server = MockCommonServer.Instance;

        // A battle won on the way back to the title must be booked by whole tables.
        await GameLoop.Current.Until(() =>
            AnswersAtOnce || (Time.Frame > sentIn && Time.Unscaled >= dueAt && !Tables.AreLoading && !server.IsSaving));

        // Where time moves only with the frames, a busy disk must not decide when an answer comes.
        server.SavesInBackground = !AnswersAtOnce && Time.Source is not ManualTime;
        var reply = await command.AnswerMock(server, parameter);
        return new() { cmd = command.Cmd, err = AjaxResponseResult.Delivered, res = reply };
    }
}
