using Engine.Assets;

namespace Kav.Assets.Data;

/// <summary>Reads small records, which <see cref="Records"/> can fetch before a scene needs them.</summary>
public abstract class RecordReader<T> : IAssetReader<T>, IRecordReader
    where T : class
{
    public abstract T Read(AssetData data);

    void IRecordReader.Load(AssetStore store, AssetEntry entry)
    {
        if (entry.Type == typeof(T).Name)
            store.Load<T>(entry);
    }
}

/// <summary>A reader of records, whatever their type.</summary>
internal interface IRecordReader
{
    /// <summary>Brings a record into the store, if it is of this reader's type.</summary>
    void Load(AssetStore store, AssetEntry entry);
}

/// <summary>The small records that scenes are made from.</summary>
public static class Records
{
    /// <summary>
    /// Reads records on another thread, so that a scene finds them in the store. The first record of a type takes long, as the code that
    /// reads it must be compiled.
    /// </summary>
    /// <param name="addresses">Each the address of a record, or of a folder of them.</param>
    public static Task Fetch(params string[] addresses)
    {
        var store = AssetStore.Current;

        return GameLoop.Current.InBackground(() =>
        {
            var readers = TypeFinder.Make<IRecordReader>();

            foreach (var entry in store.Catalogue.Entries.Where(entry => addresses.Any(entry.Address.StartsWith)))
                readers.ForEach(reader => Load(reader, store, entry));

            return Task.FromResult(true);
        });
    }

    private static void Load(IRecordReader reader, AssetStore store, AssetEntry entry)
    {
        try
        {
            reader.Load(store, entry);
        }
        catch (AssetException)
        {
            // The scene will ask for it and tell the player.
        }
    }
}
