using Engine.Assets.Downloads;

namespace Kav.Features.Lobby;

/// <summary>
/// Reads the templates of all rooms while the player looks round the lobby, and builds each once, so that nobody waits for either at a room's
/// first opening.
/// </summary>
public sealed class ReadAhead : Component
{
    private const string Screens = "ui/";

    private static readonly string[] Elsewhere = [$"{Screens}classic/", $"{Screens}dev/"];

    private readonly Queue<string> _unread = new(TemplateLibrary.Current.Unread.Where(
        address => address.StartsWith(Screens, StringComparison.Ordinal) && !Elsewhere.Any(address.StartsWith)));

    private string? _unbuilt;

    // One is built in the frame after it was read, as both together could hold up a frame.
    protected override void OnUpdate()
    {
        (var read, _unbuilt) = (_unbuilt, null);

        if (read is not null)
            Template.Instantiate(read, Object, active: false).Destroy();

        if (!_unread.TryDequeue(out var next))
        {
            Enabled = false;
        }
        else if (AssetDownloads.Current.Missing(next).Count == 0)
        {
            TemplateLibrary.Current.Prepare(next);
            _unbuilt = next;
        }
    }
}
