using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;

namespace TestServer;

/// <summary>A request as it came over the wire.</summary>
public sealed record Request(string Method, string Path, IReadOnlyDictionary<string, string> Headers, string Body)
{
    public JsonObject Json { get; } = Body.StartsWith('{') ? JsonNode.Parse(Body)!.AsObject() : [];

    /// <summary>What it asks for: a command's number; "table", "catalog" or "bundle"; or else the last word of its path.</summary>
    public string Step => Path.Split('/') switch
    {
        [_, "command"] => $"{Json["cmd"]}",
        [_, "tables", ..] => "table",
        [.., "AssetBundles", var file] => file.StartsWith("catalog_", StringComparison.Ordinal) ? "catalog" : "bundle",
        var words => words[^1],
    };

    public string? this[string header] => Headers.GetValueOrDefault(header);

    /// <summary>A member of the body as text; empty if it is missing.</summary>
    public string Text(string member) => $"{Json[member]}";
}

/// <summary>A reply as it goes onto the wire.</summary>
internal sealed record Reply(int Status, byte[] Body)
{
    public Dictionary<string, string> Headers { get; init; } = [];

    /// <summary>The line is closed half-way through the body.</summary>
    public bool IsCut { get; init; }

    /// <summary>The body is repeated for as long as the client reads.</summary>
    public bool IsEndless { get; init; }

    public static Reply Of(string text) => new(200, Encoding.UTF8.GetBytes(text));

    public static Reply Error(int status) => Of($"<html>Error {status}</html>") with { Status = status };

    public Reply Packed()
    {
        using var packed = new MemoryStream();

        using (var packer = new GZipStream(packed, CompressionLevel.Fastest))
            packer.Write(Body);

        return this with { Body = packed.ToArray(), Headers = new(Headers) { ["Content-Encoding"] = "gzip" } };
    }

    public static Reply Envelope(JsonNode? record, int err = 0, string msg = "") =>
        Of(new JsonObject { ["err"] = err, ["msg"] = msg, ["res"] = record }.ToJsonString());
}
