using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Hosting;

/// <summary>Compiles code on an idle core before it first runs. Otherwise half of a screen's first opening is spent on that.</summary>
public static class CodeWarmer
{
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Goes through the engine and the game on a background thread. None of the code is run.</summary>
    public static Thread Begin(Assembly game)
    {
        var thread = new Thread(() => Compile(typeof(CodeWarmer).Assembly, game)) { IsBackground = true, Priority = ThreadPriority.Lowest };

        thread.Start();
        return thread;
    }

    private static void Compile(params Assembly[] assemblies)
    {
        var methods = assemblies.SelectMany(assembly => assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)))
            .SelectMany(type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            .Where(method => method is { IsAbstract: false, ContainsGenericParameters: false });

        foreach (var method in methods)
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
