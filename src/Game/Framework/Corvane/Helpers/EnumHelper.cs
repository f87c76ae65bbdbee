namespace Quillmarsh.Corvane;

/// <summary>Names of enumeration values.</summary>
public static class EnumHelper
{
    /// <summary>Null where no member has the value.</summary>
    public static string? ToName<T>(this T value)
        where T : struct, Enum => Enum.GetName(value);
}
