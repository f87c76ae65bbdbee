using Engine.Assets.Pictures;
using Engine.Web;

namespace Quillmarsh.Corvane;

/// <summary>Shows pictures from the web, one after another, and keeps each on the disk until its version changes.</summary>
public static partial class HttpTextureCache
{
    private const int NeverCached = -1;

    private static readonly string[] Extensions = [HttpTextureStream.aos_ext, HttpTextureStream.ios_ext, HttpTextureStream.pc_ext, ".png"];

    public static Picture black_texture => TextureUtils.Black;

    private static string _DIRECTORY_PATH => DataFolder.Current.PathOf(nameof(HttpTextureCache));

    private static State Now => GameLoop.Current.Service<State>();

    /// <summary>Puts black on the image at once and the picture when it is there. The callback hears whether it came.</summary>
    /// <param name="url">Without its extension.</param>
    public static void SetCacheOrDownloadTextureAsync(
        Type type, long id, string url, int version, Image? image, Action<bool>? callback, bool is_force_request_png = false)
    {
        if (image == null)
            return;

        var (key, address) = ($"{type.FullName}_{id}", (url + (is_force_request_png ? ".png" : HttpTextureStream.aos_ext)).Trim());

        if (!Http.IsWebAddress(address))
        {
            callback.SafeInvoke(false);
            return;
        }

        // A cell that was refilled meanwhile must not flash the picture of what it showed before.
        foreach (var earlier in Now._scheduler_queue.Where(request => request.image == image))
            earlier.image = null;

        var wish = new RequestInfo(key, address, version, callback) { image = image };

        if (IsCached(key, version) && Now._cache_dic.TryGetValue(key, out var held) && held.TryGetTarget(out var texture))
        {
            Show(wish, texture);
            return;
        }

        Now._cache_dic.Remove(key);
        image.Picture = black_texture;
        Now._scheduler_queue.Enqueue(wish);

        // A request stays in the queue until its callback is through, so one that asks for the next picture finds the queue served.
        if (Now._scheduler_queue.Count == 1)
            ServeQueue(Now).Forget();
    }

    private static bool IsCached(string key, int version) => Settings.Current.GetInt(key, NeverCached) == version;

    private static async Task ServeQueue(State state)
    {
        while (state._scheduler_queue.TryPeek(out var request))
        {
            try
            {
                var texture = await Load(request.key, request.url, request.version);

                if (texture is not null)
                    state._cache_dic[request.key] = new(texture);

                // Whatever its callback throws must not keep the next ones waiting.
                Log.Guard(() => Show(request, texture));
            }
            catch (Exception fault) when (fault is not OperationCanceledException)
            {
                Log.Fault(fault, nameof(HttpTextureCache));
            }

            state._scheduler_queue.Dequeue();
        }
    }

    private static void Show(RequestInfo request, Picture? texture)
    {
        if (request.image != null && texture is not null)
            (request.image.Picture, request.image.Color) = (texture, Color.White);

        request.callback.SafeInvoke(texture is not null);
    }

    private static async Task<Picture?> Load(string key, string url, int version)
    {
        if (Array.Find(Extensions, extension => url.EndsWith(extension, StringComparison.Ordinal)) is not { } extension)
            return null;

        var file = SafePath.Inside(_DIRECTORY_PATH, key + extension);
        var (bytes, isCached) = ((byte[]?)null, IsCached(key, version));

        if (isCached && OnDisk(() => bytes = File.ReadAllBytes(file)) && Decode(bytes) is { } cached)
            return cached;

        await HttpUtility.DownloadBufferAsync(url, body => bytes = body);

        var texture = Decode(bytes);

        if (texture is not null && OnDisk(() => SafeFile.Write(file, bytes, WriteOptions.DoNotWaitForDisk)))
            Settings.Current.Set(key, version);

        return texture;
    }

    private static Picture? Decode(byte[]? bytes) => bytes is { Length: > 0 } ? HttpTextureStream.Read(bytes) : null;

    // A cache that cannot be read or written only costs a download.
    private static bool OnDisk(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            CLogger.LogWarning(fault.Message);
            return false;
        }
    }

    private sealed record RequestInfo(string key, string url, int version, Action<bool>? callback)
    {
        /// <summary>The image that waits; none once it has been given another picture to wait for.</summary>
        public Image? image;
    }

    private sealed class State
    {
        public readonly Dictionary<string, WeakReference<Picture>> _cache_dic = [];
        public readonly Queue<RequestInfo> _scheduler_queue = [];
    }
}
