namespace Quillmarsh.Corvane;

/// <summary>Names of enumeration values.</summary>
public static class EnumHelper
{
    /// <summary>The name of a value; null where no member has it.</summary>
    public static string? ToName<T>(this T value)
        where T : struct, Enum => Enum.GetName(value);
}
