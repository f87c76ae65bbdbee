using System.Reflection;

namespace Kav.Data;

/// <summary>One slot of the registry, as the loaders see it.</summary>
public sealed class StaticTableInfo(PropertyInfo propertyInfo, TableAttribute tableAttribute)
    : TableFile(propertyInfo.PropertyType, tableAttribute.Filename)
{
    public PropertyInfo PropertyInfo { get; } = propertyInfo;

    public TableAttribute TableAttribute { get; } = tableAttribute;

    /// <summary>Size of the table's download in bytes, once that has been asked for.</summary>
    public long DownloadSize { get; set; }

    public ITable? Installed
    {
        get => (ITable?)PropertyInfo.GetValue(null);
        set => PropertyInfo.SetValue(null, value);
    }
}

/// <summary>Marks a slot of the registry with its table's file name and the phase in which it loads.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TableAttribute(string filename, TableLoadType tableLoadType) : Attribute
{
    public string Filename { get; } = filename;

    public TableLoadType TableLoadType { get; } = tableLoadType;

    public string Path => PathOf(Filename);

    /// <summary>The other address of a table that shipped, by which a single table is loaded.</summary>
    public static string PathOf(string filename) => PathHelper.Combine("Assets/Application/Bundles/Tables", $"{filename}.json");
}

/// <summary>Marks a slot whose table is one JSON object in a text asset of its own.</summary>
/// <param name="isBuiltIn">Whether the file name is the asset's whole address.</param>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SingleTableAttribute(string filename, bool isBuiltIn) : Attribute
{
    public string Path { get; } = isBuiltIn ? filename : TableAttribute.PathOf(filename);

    public bool IsBuiltIn { get; } = isBuiltIn;
}

/// <summary>The phases of loading, in their order.</summary>
public enum TableLoadType
{
    None = 0,
    Login = 1,
    Lobby = 2,
    Battle = 3,
}
