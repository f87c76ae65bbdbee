using ContentBuilder.Data;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace ContentBuilder.Units;

/// <summary>A member of the cast: its record, and what the game makes of its rows.</summary>
internal sealed record Fighter(EntityType Type, YamlValue Record, ActorBasicDataContainer Data)
{
    public string Key => Data.baseData.repository;

    public CharacterAddress Address => AddressableKey.GetCharacterAddress(Type, Key);

    /// <summary>The name of a skill's effect: its own, unless it borrows another's.</summary>
    public string LookOf(string skill) => Record["skills"].Items.Append(Record["auto"]).Append(Record["skill"])
        .First(source => source.Exists && source["name"].Text() == skill)["look"].Text(Amounts.KeyOf(skill));

    /// <summary>The tables must be loaded.</summary>
    public static IEnumerable<Fighter> All(ContentSources content) =>
    [
        .. Of(content, "heroes", EntityType.Hero, id => ActorBasicDataContainer.CreateHero(id, level: 1)),
        .. Of(content, "personas", EntityType.Persona, id => ActorBasicDataContainer.CreatePersona(id, level: 1, personaSkillLevel: 1)),
        .. Of(content, "monsters", EntityType.Monster, id => ActorBasicDataContainer.CreateMonster(id, level: 1)),
    ];

    private static IEnumerable<Fighter> Of(
        ContentSources content, string folder, EntityType type, Func<int, ActorBasicDataContainer> create) =>
        content.Files($"cast/{folder}", "*.yaml").Select(file => new Fighter(type, file.Yaml, create(file.Yaml["id"].Int())));
}
