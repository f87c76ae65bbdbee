using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>The addresses under which a unit's things are filed.</summary>
public static class AddressableKey
{
    public static string EntityTypeToKey(EntityType entityType) => entityType switch
    {
        EntityType.Hero => "Heroes",
        EntityType.Persona => "Personas",
        EntityType.Monster => "Monsters",
        _ => "",
    };

    /// <param name="characterName">A name, or a name with a variant: <c>Aria@Summer</c>.</param>
    public static CharacterAddress GetCharacterAddress(EntityType entityType, string characterName)
    {
        var pieces = characterName.Split('@');
        var home = GetCharacterBundleKey(entityType, pieces[0]);
        var events = pieces is [_, { Length: > 0 } variant, ..] ? $"{home}/Data/_{variant}" : $"{home}/Data";

        return new CharacterAddress(
            GetCharacterBundleKey(entityType, characterName),
            $"{home}/Models/{characterName}",
            $"{home}/Data/Data",
            $"{events}/EventVFX.csv",
            $"{events}/EventAFX.csv",
            $"{events}/EventHIT.csv");
    }

    public static string GetCharacterBundleKey(EntityType entityType, string characterName) =>
        $"{EntityTypeToKey(entityType)}/{characterName}".ToLowerInvariant();

    public static string GetUiBundleKey(string groupName, string resourceName) => $"ui/{groupName}/{resourceName}".ToLowerInvariant();
}

/// <summary>The addresses of all that one unit needs loaded.</summary>
public sealed record CharacterAddress(
    string label, string modelKey, string dataKey, string eventVfxKey, string eventAfxKey, string eventHitKey);

/// <summary>The folder words of the three kinds of unit, both ways.</summary>
public static class PathHolder
{
    public static string EntityPathToEnum(EntityType type) => AddressableKey.EntityTypeToKey(type);

    public static EntityType EntityTypeToPath(string path) => Enum.GetValues<EntityType>()
        .FirstOrDefault(type => EntityPathToEnum(type).Equals(path, StringComparison.OrdinalIgnoreCase));
}
