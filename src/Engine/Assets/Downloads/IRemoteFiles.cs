using Engine.Web;

namespace Engine.Assets.Downloads;

/// <summary>The far side of a download.</summary>
public interface IRemoteFiles
{
    /// <exception cref="IOException">It cannot be reached.</exception>
    Task<Stream> OpenAsync(string address, CancellationToken token);
}

/// <summary>Fetches web addresses from their server, and takes any other for a place on this machine.</summary>
internal sealed class WebRemote(Http http) : IRemoteFiles
{
    public Task<Stream> OpenAsync(string address, CancellationToken token) =>
        Http.IsWebAddress(address) ? http.Open(address, token) : new FolderRemote().OpenAsync(address, token);
}

/// <summary>Serves addresses that are paths or file URLs, so that a folder can stand in for a server.</summary>
public sealed class FolderRemote : IRemoteFiles
{
    public Task<Stream> OpenAsync(string address, CancellationToken token) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsFile
            ? Task.FromResult<Stream>(File.OpenRead(uri.LocalPath))
            : throw new IOException($"{address} is not on this machine.");
}
