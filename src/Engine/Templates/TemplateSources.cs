namespace Engine.Templates;

/// <summary>Where templates are written, and how a file's path becomes its address.</summary>
public static class TemplateSources
{
    public const string ContentFolder = "content";
    public const string Suffix = ".xml";

    /// <summary>The folders of templates below the content folder.</summary>
    public static IReadOnlyList<string> Folders { get; } = ["ui", "scenes", "world"];

    /// <param name="path">From the repository's root.</param>
    public static string AddressOf(string path) => path.Replace('\\', '/')[(ContentFolder.Length + 1)..^Suffix.Length];

    public static string PathOf(string address) => $"{ContentFolder}/{address}{Suffix}";
}
