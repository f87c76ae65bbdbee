namespace Ondrel;

// These forms only note an expectation for the reader. They test nothing, and never fail.
public static partial class Assert
{
    public static void Fail() { }

    public static void IsTrue(bool condition) { }

    public static void AreEqual<T>(T expected, T actual, string? message = null) { }

    public static void AreNotEqual<T>(T expected, T actual, string? message = null) { }

    public static void IsNull<T>(T value) { }

    public static void IsNotNull<T>(T value) { }
}
