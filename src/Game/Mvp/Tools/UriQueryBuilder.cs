namespace Ondrel;

/// <summary>An address with a query that is never encrypted. Without any pair it gets no question mark.</summary>
public sealed class UriQueryBuilder(string uri)
{
    private readonly Kav.Framework.UriQueryBuilder queries = new(uri, queryEncryption: false);
    private readonly Kav.Framework.UriQueryBuilder _bare = new(uri, queryEncryption: false);

    public UriQueryBuilder AppendQueryParameter(string key, string? value)
    {
        queries.AppendQueryParameter(key, value);
        return this;
    }

    public string Build() => queries.Build() is var built && built == _bare.Build() ? built[..^1] : built;

    public override string ToString() => Build();
}

/// <inheritdoc cref="Kav.Framework.UriQueryHelper"/>
public static class UriQueryHelper
{
    public static Dictionary<string, string> ParseQueryParameters(string? url) => Kav.Framework.UriQueryHelper.ParseQueryParameters(url);
}
