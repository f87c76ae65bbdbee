namespace ContentBuilder.Baking;

/// <summary>Finds the builder's steps and checks by type, and their code by their namespace.</summary>
public static class Discovery
{
    public static IReadOnlyList<T> All<T>() =>
    [
        .. typeof(Discovery).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.FullName)
            .Select(type => (T)Activator.CreateInstance(type, nonPublic: true)!),
    ];

    internal static string FolderOf(object part) => "tools/" + part.GetType().Namespace?.Replace('.', '/');

    internal static string FileOf(object part) => $"{FolderOf(part)}/{part.GetType().Name}.cs";
}
