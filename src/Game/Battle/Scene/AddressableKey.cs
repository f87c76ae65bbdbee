using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>The addresses under which a unit's things are filed.</summary>
public static partial class AddressableKey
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
}

/// <summary>The addresses of all that one unit needs loaded.</summary>
public sealed record CharacterAddress(
    string label, string modelKey, string dataKey, string eventVfxKey, string eventAfxKey, string eventHitKey);

/// <summary>The game's folders, and the folder words of the three kinds of unit.</summary>
public static partial class PathHolder
{
    /// <summary>The player's data folder, which also stands in for <see cref="androidExternalDirPath"/>.</summary>
    public static string androidLocalDirPath => DataFolder.Current.Root;

    public static string androidExternalDirPath => androidLocalDirPath;

    /// <summary>Makes a folder with all that lead to it.</summary>
    /// <param name="path">With slashes between its parts.</param>
    /// <param name="isLocalPath">The first part stands for the data folder, and the rest may not leave that.</param>
    public static void CreateDirectory(string path, bool isLocalPath) => Directory.CreateDirectory(
        !isLocalPath ? path : path.Split('/', 2) is [_, { Length: > 0 } below] ? DataFolder.Current.PathOf(below) : androidLocalDirPath);

    public static string EntityPathToEnum(EntityType type) => AddressableKey.EntityTypeToKey(type);
}
