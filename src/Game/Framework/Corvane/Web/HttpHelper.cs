using Engine.Web;

namespace Quillmarsh.Corvane;

/// <summary>Settings that many web requests share.</summary>
public static partial class HttpHelper
{
    public static void SetRequestHeaderNoCache(HttpCall request) =>
        (request.Headers["Cache-Control"], request.Headers["Pragma"]) = ("max-age=0, no-cache, no-store", "no-cache");

    /// <summary>A failed request is a reply like any other; its outcome says what went wrong.</summary>
    public static Task<HttpReply> SendWebRequestWithoutException(HttpCall request) => Http.Current.Send(request);
}

/// <summary>Small downloads.</summary>
public static class HttpUtility
{
    private const int LargestBuffer = 16 << 20;

    /// <summary>Hands over the body, or null after any failure: an error page is never what was asked for.</summary>
    public static async Task DownloadBufferAsync(string url, Action<byte[]?>? on_finished)
    {
        var request = new HttpCall(HttpMethod.Get, url) { LargestReply = LargestBuffer };

        HttpHelper.SetRequestHeaderNoCache(request);

        var reply = await HttpHelper.SendWebRequestWithoutException(request);

        on_finished.SafeInvoke<byte[]?>(reply.Succeeded ? reply.Body : null);
    }
}
