namespace Kav.Framework;

/// <summary>An address with a query. Only blanks are escaped, since the support site reads the rest as it stands.</summary>
public sealed class UriQueryBuilder(string uri, bool queryEncryption)
{
    private readonly OrderedDictionary<string, string?> _queries = [];

    public UriQueryBuilder AppendQueryParameter(string key, string? value)
    {
        _queries[key] = value;
        return this;
    }

    public string Build()
    {
        var query = string.Join('&', _queries.Where(x => x is { Key.Length: > 0, Value.Length: > 0 }).Select(x => $"{x.Key}={x.Value}"));

        return $"{uri}?{(queryEncryption && query.Length > 0 ? AES128Encryption.Encrypt(query) : query)}".Replace(" ", "%20");
    }

    public override string ToString() => Build();
}

/// <summary>Reads a query back, without undoing its escapes.</summary>
public static class UriQueryHelper
{
    public static Dictionary<string, string> ParseQueryParameters(string? url)
    {
        var pairs = new Dictionary<string, string>();

        foreach (var piece in url.IsNullOrEmpty() ? [] : new Uri(url).Query.TrimStart('?').Split('&'))
        {
            if (piece.Split('=') is [var key, var value, ..])
                pairs[key] = value;
        }

        return pairs;
    }
}
