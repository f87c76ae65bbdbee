using System.Reflection;

namespace Quillmarsh.Corvane;

/// <summary>Writes the settings that ship with the game into the static members that ask for them by key.</summary>
public sealed class ApplicationProperties : CSingleton<ApplicationProperties>
{
    private const BindingFlags Bindable = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // Listed and not searched for: walking all the game's types would be felt in every start.
    private static readonly Type[] Holders = [typeof(CPreferences)];

    public bool IsInit { get; private set; }

    public IReadOnlyDictionary<string, string> Properties { get; private set; } = new Dictionary<string, string>();

    public static void Initialize() => Instance.LoadProperties();

    /// <summary>Only the first call does anything, even if it fails.</summary>
    public void LoadProperties(PropertyFile? file = null)
    {
        if (IsInit)
            return;

        IsInit = true;
        Properties = (file ?? PropertyFile.Application).Values;

        foreach (var holder in Holders)
            CLogger.Log("type = {0}", holder);

        foreach (var member in Holders.SelectMany(holder => holder.GetProperties(Bindable)))
        {
            if (member.GetCustomAttribute<ValueAttribute>() is { } bound && Properties.TryGetValue(bound.Key, out var text))
                member.SetValue(null, member.PropertyType == typeof(bool) ? bool.Parse(text) : text);
        }
    }

    public string? GetString(string key, string? defaultValue = null) => Properties.GetValueOrDefault(key) ?? defaultValue;
}

/// <summary>Marks a class whose static members take their values from the application's properties.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PropertiesHolderAttribute : Attribute;

/// <summary>Binds a static text or flag to a dotted key of the application's properties.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ValueAttribute(string key) : Attribute
{
    public string Key { get; } = key;
}
