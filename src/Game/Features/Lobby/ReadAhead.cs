namespace Kav.Features.Lobby;

/// <summary>
/// Reads the templates of all rooms while the player looks round the lobby, one a frame, so that nobody waits for them at a room's first
/// opening.
/// </summary>
public sealed class ReadAhead : Component
{
    private const string Screens = "ui/";

    private static readonly string[] Elsewhere = [$"{Screens}classic/", $"{Screens}dev/"];

    private readonly Queue<string> _unread = new(TemplateLibrary.Current.Unread.Where(
        address => address.StartsWith(Screens, StringComparison.Ordinal) && !Elsewhere.Any(address.StartsWith)));

    protected override void OnUpdate()
    {
        if (_unread.TryDequeue(out var address))
            TemplateLibrary.Current.Prepare(address);
        else
            Enabled = false;
    }
}
