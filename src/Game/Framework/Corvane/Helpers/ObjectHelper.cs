using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Quillmarsh.Corvane;

/// <summary>The one test for an absent value.</summary>
public static class ObjectHelper
{
    /// <summary>Missing, destroyed, or a boxed value that is all zeros. An empty text is none of these.</summary>
    public static bool IsNullOrDefault([NotNullWhen(false)] this object? target) =>
        target is null or EngineObject { IsAlive: false }
        || (target is ValueType && target.Equals(RuntimeHelpers.GetUninitializedObject(target.GetType())));

    public static bool IsNullOrDefault([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    public static bool IsNullOrDefault<T>([NotNullWhen(false)] this T? value) =>
        value is EngineObject engineObject ? !engineObject.IsAlive : EqualityComparer<T>.Default.Equals(value, default);
}
