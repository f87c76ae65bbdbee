namespace Engine.Assets;

/// <summary>Finds the reader of an asset type, once.</summary>
internal static class AssetReaders<T>
    where T : class
{
    private static IAssetReader<T>? _reader;

    public static IAssetReader<T> Reader => _reader ??= Find();

    private static IAssetReader<T> Find()
    {
        // A reader of a derived type could be assigned as well, so the interfaces decide; but to list them for every class takes long.
        var type = TypeFinder.Of<IAssetReader<T>>().FirstOrDefault(type => type.GetInterfaces().Contains(typeof(IAssetReader<T>)));

        return type is null
            ? throw new InvalidOperationException(
                $"Nothing can read a {typeof(T).Name}: write a class that implements IAssetReader<{typeof(T).Name}>.")
            : (IAssetReader<T>)Activator.CreateInstance(type, nonPublic: true)!;
    }
}
