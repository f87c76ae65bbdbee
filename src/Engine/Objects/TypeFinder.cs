using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Objects;

/// <summary>
/// Finds classes by type in the engine and in every loaded assembly that builds on it, so that nobody has to keep a list.
/// </summary>
public static class TypeFinder
{
    private static readonly Lock Gate = new();
    private static readonly ConcurrentDictionary<Assembly, bool> Known = new();
    private static Type[] _classes = [];
    private static bool _isStale = true;

    static TypeFinder() => AppDomain.CurrentDomain.AssemblyLoad += (_, loaded) =>
    {
        if (BuildsOnEngine(loaded.LoadedAssembly))
            Volatile.Write(ref _isStale, true);
    };

    /// <summary>All classes that can be made; a new array once another assembly has come.</summary>
    public static IReadOnlyList<Type> Classes
    {
        get
        {
            lock (Gate)
            {
                // Looking through one assembly can load the next.
                while (Interlocked.Exchange(ref _isStale, false))
                {
                    _classes =
                    [
                        .. AppDomain.CurrentDomain.GetAssemblies().Where(BuildsOnEngine).SelectMany(assembly => assembly.GetTypes())
                            .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false }),
                    ];
                }

                return _classes;
            }
        }
    }

    public static IEnumerable<Type> Of<T>() => Classes.Where(type => type.IsAssignableTo(typeof(T)));

    /// <summary>A new instance of every such class, in the order of their names.</summary>
    /// <param name="within">The only assembly that counts.</param>
    public static List<T> Make<T>(Assembly? within = null) =>
        [.. Of<T>().Where(type => within is null || type.Assembly == within).OrderBy(type => type.FullName, StringComparer.Ordinal)
            .Select(type => (T)Activator.CreateInstance(type, nonPublic: true)!)];

    /// <summary>Whether an assembly is the engine's own or refers to it, as the game's do.</summary>
    internal static bool BuildsOnEngine(Assembly assembly) => Known.GetOrAdd(assembly, static assembly =>
    {
        var engine = typeof(TypeFinder).Assembly;
        return assembly == engine
            || (!assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(name => name.Name == engine.GetName().Name));
    });
}
