namespace Ondrel;

/// <summary>Tells apart several services of one type. The default key holds null, and stands for "no key".</summary>
public readonly record struct ServiceKey
{
    private readonly object? value;

    internal ServiceKey(object? value) => this.value = value;

    public static implicit operator ServiceKey(Enum value) => new(value);

    public static implicit operator ServiceKey(string? value) => new(value);

    public static implicit operator ServiceKey(int value) => new(value);

    public static implicit operator ServiceKey(long value) => new(value);

    public static implicit operator ServiceKey(float value) => new(value);

    public static implicit operator ServiceKey(double value) => new(value);

    public static implicit operator ServiceKey(decimal value) => new(value);

    public static implicit operator ServiceKey(bool value) => new(value);

    public override string ToString() => value?.ToString() ?? "null";
}

/// <summary>Marks a non-public field or one method for a container to fill, or gives a parameter of that method its key.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Method | AttributeTargets.Parameter)]
public sealed class InjectAttribute(object? key = null) : Attribute
{
    public object? Key => key;
}
