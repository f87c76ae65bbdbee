using System.Runtime.CompilerServices;

namespace Ondrel;

/// <summary>A check of <see cref="Assert"/> has failed.</summary>
public sealed class AssertionException(string message, string userMessage) : Exception($"{userMessage}{Environment.NewLine}{message}")
{
    public string FailureText => message;

    public string UserText => userMessage;
}

/// <summary>The library's checks. A destroyed engine object counts as null, and the generic checks leave engine objects alone.</summary>
/// <remarks>The forms for engine objects come first, or a scene object would be taken for any other type and never checked.</remarks>
public static partial class Assert
{
    public static void IsTrue(bool condition, string? message) => Expect(condition, "Value was False", "True", message);

    [OverloadResolutionPriority(1)]
    public static void AreEqual(EngineObject? expected, EngineObject? actual, string? message) =>
        ExpectEqual(actual == expected, expected, actual, message);

    [OverloadResolutionPriority(1)]
    public static void AreNotEqual(EngineObject? expected, EngineObject? actual, string? message) =>
        ExpectUnequal(actual != expected, expected, actual, message);

    [OverloadResolutionPriority(1)]
    public static void IsNull(EngineObject? value, string? message) => ExpectNull(value == null, message);

    [OverloadResolutionPriority(1)]
    public static void IsNotNull(EngineObject? value, string? message) => ExpectNotNull(value != null, message);

    public static void AreEqual<T>(T expected, T actual, string? message, IEqualityComparer<T> comparer) =>
        ExpectEqual(IsEngineType<T>() || comparer.Equals(actual, expected), expected, actual, message);

    public static void AreNotEqual<T>(T expected, T actual, string? message, IEqualityComparer<T> comparer) =>
        ExpectUnequal(IsEngineType<T>() || !comparer.Equals(actual, expected), expected, actual, message);

    public static void IsNull<T>(T value, string? message) => ExpectNull(IsEngineType<T>() || value is null, message);

    public static void IsNotNull<T>(T value, string? message) => ExpectNotNull(IsEngineType<T>() || value is not null, message);

    public static void Fail(string? message) => IsTrue(false, message);

    public static void Fail(string message, string? userMessage) => throw new AssertionException(message, $"Message: {userMessage}");

    private static bool IsEngineType<T>() => typeof(T).IsAssignableTo(typeof(EngineObject));

    private static void ExpectEqual(bool holds, object? expected, object? actual, string? message) =>
        Expect(holds, "Values are not equal.", $"{actual} == {expected}", message);

    private static void ExpectUnequal(bool holds, object? expected, object? actual, string? message) =>
        Expect(holds, "Values are equal.", $"{actual} != {expected}", message);

    private static void ExpectNull(bool holds, string? message) => Expect(holds, "Value was not Null", "Value was Null", message);

    private static void ExpectNotNull(bool holds, string? message) => Expect(holds, "Value was Null", "Value was not Null", message);

    private static void Expect(bool holds, string failure, string expected, string? message)
    {
        if (!holds)
            Fail($"Assertion failed. {failure}{Environment.NewLine}Expected: {expected}", message);
    }
}
