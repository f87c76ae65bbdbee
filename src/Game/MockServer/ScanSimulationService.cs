using System.Text;
using System.Text.Json;
using Kav.Framework.Json;
using Kav.ScanRules;

namespace Kav.MockServer;

/// <summary>A developers' service that works out spins in place of the built-in simulator.</summary>
public static class ScanSimulationService
{
    /// <summary>The spin, or null if the service gave none.</summary>
    public static async Task<NextScan_Result?> RequestNextScan(string host, NextScanRequestParameter request)
    {
        try
        {
            using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(5) };
            using var body = new StringContent(GameJson.Serialize(request), Encoding.UTF8, "application/json");
            using var reply = await client.PostAsync(new Uri($"{host}/scan/nextScan"), body);
            var text = await reply.EnsureSuccessStatusCode().Content.ReadAsStringAsync();

            CLogger.Log(text);
            return GameJson.Deserialize<NextScan_Result>(text);
        }
        catch (Exception fault)
            when (fault is HttpRequestException or TaskCanceledException or JsonException or UriFormatException or NotSupportedException)
        {
            Log.Warning($"The scan service failed: {fault.Message}");
            return null;
        }
    }
}

/// <summary>What the scan service is asked: the state that the spin starts from.</summary>
public sealed record NextScanRequestParameter(ScanState scanState);
