namespace ContentBuilder.Baking;

/// <summary>Finds the builder's steps and checks by type, and their code by their namespace.</summary>
public static class Discovery
{
    public static IReadOnlyList<T> All<T>() => Engine.Objects.TypeFinder.Make<T>(within: typeof(Discovery).Assembly);

    internal static string FolderOf(object part) => "tools/" + part.GetType().Namespace?.Replace('.', '/');

    internal static string FileOf(object part) => $"{FolderOf(part)}/{part.GetType().Name}.cs";
}
