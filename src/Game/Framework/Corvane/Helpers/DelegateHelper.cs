using System.Diagnostics.CodeAnalysis;

namespace Quillmarsh.Corvane;

/// <summary>Callbacks that run only while their owner lives.</summary>
public static class DelegateHelper
{
    public static bool IsVaild([NotNullWhen(true)] this Delegate? callback) => callback is { Target: not EngineObject { IsAlive: false } };

    public static bool IsValid<T>([NotNullWhen(true)] this Action<T>? action) => action.IsVaild();

    public static void SafeInvoke(this Action? action) => Living(action)?.Invoke();

    public static void SafeInvoke<T>(this Action<T>? action, T argument) => Living(action)?.Invoke(argument);

    public static void SafeInvoke(this Delegate? callback, params object?[] parameters) => Living(callback)?.DynamicInvoke(parameters);

    private static T? Living<T>(T? callback)
        where T : Delegate => callback.IsVaild() ? callback : null;
}
