using System.Reflection;

namespace Kav.Data;

/// <summary>One slot of the registry, as the loaders see it.</summary>
public sealed class StaticTableInfo(PropertyInfo propertyInfo, TableAttribute tableAttribute)
{
    public PropertyInfo PropertyInfo { get; } = propertyInfo;

    public TableAttribute TableAttribute { get; } = tableAttribute;

    public string Filename => TableAttribute.Filename;

    public string PackagedAddress => $"tables/{Filename}.json";

    public ITable? Installed
    {
        get => (ITable?)PropertyInfo.GetValue(null);
        set => PropertyInfo.SetValue(null, value);
    }

    public ITable NewTable() => (ITable)Activator.CreateInstance(PropertyInfo.PropertyType)!;

    /// <summary>A new table of the slot's class, filled from JSON text but not yet installed. Safe on any thread.</summary>
    public ITable Parse(string text)
    {
        var table = NewTable();
        table.OnLoad(Filename, text);
        return table;
    }
}

/// <summary>Marks a slot of the registry with its table's file name and the phase in which it loads.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TableAttribute(string filename, TableLoadType tableLoadType) : Attribute
{
    public string Filename { get; } = filename;

    public TableLoadType TableLoadType { get; } = tableLoadType;

    /// <summary>The table is read from the game's own bundle even when the others are downloaded.</summary>
    public bool AlwaysPackaged { get; init; }
}

/// <summary>The phases of loading, in their order.</summary>
public enum TableLoadType
{
    None = 0,
    Login = 1,
    Lobby = 2,
    Battle = 3,
}
