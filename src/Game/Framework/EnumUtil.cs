using System.ComponentModel;
using System.Reflection;

namespace Kav.Framework;

/// <summary>The texts that members of an enumeration carry; a member without one gives its name.</summary>
public static partial class EnumUtil
{
    public static string GetString(this Enum value) => MarkOf<DescriptionAttribute>(value)?.Description ?? value.ToString();

    private static T? MarkOf<T>(Enum value)
        where T : Attribute => value.GetType().GetField(value.ToString())?.GetCustomAttribute<T>();
}

/// <summary>What developer tools call a member of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InspectorNameAttribute(string displayName) : Attribute
{
    public string DisplayName { get; } = displayName;
}

/// <summary>Tells developer tools that a field holds bit flags.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumFlagAttribute : Attribute;
