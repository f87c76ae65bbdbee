using System.Diagnostics.CodeAnalysis;

namespace Kav.UserData;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class ContentManager
{
    /// <summary>Whether the part that comes before this one has been shown.</summary>
    public bool IsOpendedBeforeContent(ContentType type) =>
        Tables.ContentOpenTable.Values.LastOrDefault(row => row.type < contentTypeToContentOpenType(type)) is not { } before
        || IsExposedByLobbyContentType(contentOpenTypeToContentType(before.type));
}

internal sealed partial class OwnedCollection<T>
{
    public bool TryGet(long key, [NotNullWhen(true)] out T? record) => (record = Find(key)) is not null;
}
