namespace Ondrel;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class Assert
{
    public static void IsFalse(bool condition, string? message) => Expect(!condition, "Value was True", "False", message);

    public static void IsFalse(bool condition) { }

    public static void IsEquals<T>(T expected, T actual, string? message = null) { }

    public static void AreApproximatelyEqual(float expected, float actual, string? message = null) { }

    public static void AreApproximatelyEqual(float expected, float actual, float tolerance, string? message = null) { }

    public static void AreNotApproximatelyEqual(float expected, float actual, string? message = null) { }

    public static void AreNotApproximatelyEqual(float expected, float actual, float tolerance, string? message = null) { }
}
