using System.Net;
using System.Net.Http.Headers;
using Engine.Assets;
using Engine.Assets.Pictures;

namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    private const int LargestPictureFile = 8 << 20;

    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    /// <summary>The picture at a web address, unless the content has one under that name. Null if it cannot be had.</summary>
    public static async Task<Picture?> LoadImageTextureAsync(string url, HttpMessageHandler? handler = null)
    {
        if (AssetStore.Current.TryLoad<Picture>(url) is { } baked)
            return baked;

        var decoder = GameLoop.Current.Find<IPictureDecoder>();
        using var client = new HttpClient(handler ?? new SocketsHttpHandler()) { Timeout = LongestSilence };
        client.MaxResponseContentBufferSize = LargestPictureFile;

        try
        {
            var file = await client.GetByteArrayAsync(new Uri(url, UriKind.Absolute));
            return Picture.Of(decoder?.Decode(file) ?? throw new FormatException("It is no picture that can be read."), url);
        }
        catch (Exception fault) when (fault is HttpRequestException or FormatException or NotSupportedException or TaskCanceledException)
        {
            CLogger.LogWarning("{0}: {1}", fault.Message, url);
            return null;
        }
    }

    /// <summary>Fetches a file, going on where an earlier try stopped. False if it is not whole afterwards.</summary>
    public static async Task<bool> BeginDownload(
        string _savePath, string _url, Action<int> percentageAction, HttpMessageHandler? handler = null)
    {
        using var client = new HttpClient(handler ?? new SocketsHttpHandler()) { Timeout = LongestSilence };
        await using var file = File.OpenWrite(_savePath);

        try
        {
            var total = await LengthOf(_url, client);

            if (file.Length == total)
                CLogger.Log("BeginDownload() / Don't need Download. so return / _tmpFileSize {0} / totalSize {1}", file.Length, total);
            else
                await FetchRest(client, _url, file, total, percentageAction);

            percentageAction(100);
            CLogger.Log("BeginDownload() / End Download. file Size : {0}", file.Length);
            return true;
        }
        catch (Exception fault) when (fault is not OutOfMemoryException)
        {
            CLogger.LogWarning("BeginDownload() failed: {0}", fault.Message);
            return false;
        }
    }

    // The reply is closed without its body, since a server may send only one at a time.
    private static async Task<long> LengthOf(string url, HttpClient client)
    {
        using var reply = await client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead);
        return reply.EnsureSuccessStatusCode().Content.Headers.ContentLength ?? throw new IOException("Its length is not known.");
    }

    private static async Task FetchRest(HttpClient client, string url, FileStream file, long total, Action<int> report)
    {
        var have = file.Length < total ? file.Length : 0;

        if (have > 0)
            CLogger.Log("BeginDownload() / Continue Download. / FileSIze {0} / STartPoint {0}", have);
        else
            CLogger.Log("BeginDownload() / New Download.");

        using var request = new HttpRequestMessage(HttpMethod.Get, url) { Headers = { Range = new RangeHeaderValue(have, null) } };
        using var reply = (await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead)).EnsureSuccessStatusCode();
        CLogger.Log("BeginDownload() / GetResponse Complete {0}", reply.Content.Headers.ContentLength);
        await using var body = await reply.Content.ReadAsStreamAsync();
        var chunk = new byte[1 << 20];

        // A server that knows no ranges starts over.
        file.SetLength(reply.StatusCode == HttpStatusCode.PartialContent ? have : 0);
        file.Position = file.Length;

        while (file.Position < total)
        {
            using var silence = new CancellationTokenSource(LongestSilence);
            var length = await body.ReadAsync(chunk.AsMemory(0, (int)Math.Min(chunk.Length, total - file.Position)), silence.Token);

            await file.WriteAsync(chunk.AsMemory(0, length > 0 ? length : throw new EndOfStreamException()));
            report((int)(file.Position * 100 / total));
        }
    }
}
