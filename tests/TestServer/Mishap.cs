using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace TestServer;

/// <summary>What the server can be told to do wrong. The numbered ones answer with that HTTP status.</summary>
public enum Mishap
{
    /// <summary>Answers late, but in time.</summary>
    Slow,
    Silent,

    /// <summary>Hangs up in the middle of the body.</summary>
    Cut,

    /// <summary>Leaves out the header by which the game server is known.</summary>
    Unmarked,

    /// <summary>Somebody else answers with status 200, as a hotel does until its guest has signed in; the server hears nothing.</summary>
    Foreign,

    /// <summary>The server has been restarted, and has forgotten every token.</summary>
    Restarted,

    /// <summary>The same after it has done what was asked, so that its proxy answers with HTTP 502.</summary>
    Ended,

    /// <summary>Noise, a web page, JSON of the wrong shape, or half of the right one.</summary>
    Gibberish,

    /// <summary>Null for the body, or for the record in it.</summary>
    Nulls,

    /// <summary>Null for some of the values at any depth, which may or may not leave a reply that can be used.</summary>
    Holes,
    Huge,
    Conflict = 409,
    Expired = 410,
    Broken = 500,
}

/// <summary>Turns sound replies into bad ones.</summary>
internal sealed class Spoiler(int seed)
{
    private const double HoleChance = 0.15;

    private readonly Dice _dice = new(seed);

    public Reply Spoil(Reply reply, Mishap mishap) => mishap switch
    {
        Mishap.Cut => reply with { IsCut = true },
        Mishap.Ended => Reply.Error(502),
        Mishap.Unmarked or Mishap.Foreign =>
            reply with { Headers = reply.Headers.Where(header => header.Key != Protocol.Marker).ToDictionary() },
        Mishap.Huge => reply with { Body = Encoding.UTF8.GetBytes(new string('[', 1 << 16)), IsEndless = true },
        Mishap.Gibberish => reply with { Body = Gibberish(reply.Body) },
        Mishap.Nulls or Mishap.Holes => reply with { Body = Encoding.UTF8.GetBytes(Hollow(Parse(reply.Body), mishap)) },
        _ => reply,
    };

    private static JsonObject? Parse(byte[] body)
    {
        try
        {
            return JsonNode.Parse(body) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private byte[] Gibberish(byte[] body) => _dice.Range(0, 6) switch
    {
        0 => [0xFF, .. Enumerable.Range(0, 200).Select(_ => (byte)_dice.Range(0, 256))],
        1 => "<html><body>Sign in to this network</body></html>"u8.ToArray(),
        2 => "[1,2,3]"u8.ToArray(),
        3 => """{"err":"fine","msg":[],"res":7,"zone":"here"}"""u8.ToArray(),
        4 => Encoding.UTF8.GetBytes($"{{\"res\":{new string('[', 5000)}"),
        _ => body[..(body.Length / 2)],
    };

    private string Hollow(JsonObject? whole, Mishap mishap)
    {
        if ((whole?["res"] ?? whole?["zone"]) is not JsonObject record)
            return "null";

        if (mishap == Mishap.Nulls)
            return _dice.Pick(["null", "{}", """{"err":null,"msg":null,"res":null,"zone":null}""", """{"err":0,"res":null}"""]);

        // A refusal's empty record is passed off as a success too.
        whole!["err"] = 0;
        Punch(record, alsoNumbers: _dice.Chance(0.3), _dice.Chance(0.2) ? 1 : HoleChance);
        return whole.ToJsonString();
    }

    private void Punch(JsonNode node, bool alsoNumbers, double chance)
    {
        var children = node switch
        {
            JsonObject members => members.Select(member => member.Value),
            JsonArray elements => elements,
            _ => [],
        };

        foreach (var child in children.OfType<JsonNode>().ToList())
        {
            var mayGo = alsoNumbers || child.GetValueKind() is JsonValueKind.Object or JsonValueKind.Array or JsonValueKind.String;

            if (mayGo && _dice.Chance(chance))
                child.ReplaceWith<JsonNode?>(null);
            else
                Punch(child, alsoNumbers, chance);
        }
    }
}
