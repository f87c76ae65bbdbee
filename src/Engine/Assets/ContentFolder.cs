namespace Engine.Assets;

/// <summary>Where the baked content lies: beside a published program, or in the build's output above a built one.</summary>
public static class ContentFolder
{
    public const string Name = "baked";

    public static string Locate()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var candidate = Path.Combine(folder.FullName, Name);

            if (File.Exists(Path.Combine(candidate, Catalogue.FileName)))
                return candidate;
        }

        return Path.Combine(AppContext.BaseDirectory, Name);
    }
}
