using System.Diagnostics.CodeAnalysis;
using Engine.Web;

namespace Kav.Data;

/// <summary>The requests that table downloads make, some at a time. Made on the main loop, used on any thread.</summary>
[SuppressMessage("Design", "CA1001", Justification = "The semaphore has no handle, and requests may still wait on it when the loop ends.")]
internal sealed class StaticContentClient
{
    private const int MostAtOnce = 32;

    /// <summary>Storage that may not list its files answers 403 for those that it lacks.</summary>
    private static readonly int[] Missing = [403, 404, 410];

    private readonly Http _http = Http.Current;
    private readonly SemaphoreSlim _lines = new(MostAtOnce);

    /// <exception cref="HttpRequestException">The file did not arrive whole.</exception>
    public async Task<string> Get(string address) => Require(await Ask(HttpMethod.Get, address)).Text;

    /// <summary>
    /// The length of a file, or null if the server has none or does not say. A server in trouble is a failure, like no answer at all.
    /// </summary>
    public async Task<long?> LengthOf(string address) =>
        await Ask(HttpMethod.Head, address) is var reply && Array.IndexOf(Missing, reply.Status) < 0 ? Require(reply).Length : null;

    /// <summary>The length of a file that must be there; -1 if the server does not say.</summary>
    public async Task<long> RequireLengthOf(string address) => Require(await Ask(HttpMethod.Head, address)).Length ?? -1;

    private static HttpReply Require(HttpReply reply) =>
        reply.Succeeded ? reply : throw new HttpRequestException($"The static-content server failed: {reply.Error}");

    // The wait for a line is bounded too, or a silent server would cost the whole patience for every few tables.
    private async Task<HttpReply> Ask(HttpMethod method, string address)
    {
        if (!await _lines.WaitAsync(_http.DownloadPatience))
            return new(HttpOutcome.ConnectionError, "No line came free.");

        try
        {
            var reply = await Fetch();

            // The first start asks for hundreds of files, and one bad answer is not to end it.
            return reply.Status >= 500 ? await Fetch() : reply;
        }
        finally
        {
            _lines.Release();
        }

        Task<HttpReply> Fetch() =>
            _http.Fetch(new(method, address) { Timeout = _http.DownloadPatience, LargestReply = NetFunction.MAX_PACKET_SIZE });
    }
}
