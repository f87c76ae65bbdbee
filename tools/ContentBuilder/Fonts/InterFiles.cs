using System.Reflection;

namespace ContentBuilder.Fonts;

/// <summary>The TrueType files of the text face, which its package carries as one resource.</summary>
internal static class InterFiles
{
    public static string Package { get; } =
        typeof(InterFiles).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(entry => entry.Key == "InterPackage").Value!;

    public static byte[] Read(string weight)
    {
        var library = Assembly.LoadFrom(Path.Combine(Package, "lib", "net10.0", "Avalonia.Fonts.Inter.dll"));
        using var reader = new BinaryReader(library.GetManifestResourceStream("!AvaloniaResources")!);

        // The length of the index; the index (version, count, then path, offset and size of each file); the files.
        var filesStart = reader.ReadInt32() + sizeof(int);
        reader.ReadInt32();

        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var (path, offset, size) = (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());

            if (!path.EndsWith($"Inter-{weight}.ttf", StringComparison.OrdinalIgnoreCase))
                continue;

            reader.BaseStream.Position = filesStart + offset;
            return reader.ReadBytes(size);
        }

        throw new FileNotFoundException($"The text face has no weight '{weight}'.");
    }
}
