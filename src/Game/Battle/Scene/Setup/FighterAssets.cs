using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Events;
using Kav.Sound;

namespace Kav.Battle.Scene;

/// <summary>What the fighters of a battle look and sound like.</summary>
public static class FighterAssets
{
    /// <summary>Reads it all on another thread, so that a loading screen goes on moving and the battle finds it in the store.</summary>
    public static async Task Fetch(CBattleSceneConfig config, int stageId)
    {
        var sounds = await GameLoop.Current.InBackground(() => Task.FromResult(ModelsOf(config, stageId).SelectMany(ReadModel).ToList()));

        await AudioSystem.Current.Fetch(sounds);
    }

    private static IEnumerable<(EntityType, string)> ModelsOf(CBattleSceneConfig config, int stageId)
    {
        foreach (var hero in config.heroesInfoArr.OfType<SpawnHeroInfo>())
        {
            yield return (EntityType.Hero, NameOf(ACTOR_TYPE.HERO, hero.heroId));
            yield return (EntityType.Persona, NameOf(ACTOR_TYPE.PERSONA, hero.personaId));
        }

        foreach (var spawn in Tables.CampaignMonsterSpawnTable.FindByGroup(BattleField.MapOf(stageId).spawn_group_id))
            yield return (EntityType.Monster, NameOf(ACTOR_TYPE.MONSTER, spawn.monster_id));
    }

    private static string NameOf(ACTOR_TYPE type, int id) => ActorBasicDataContainer.RowOf(type, id).repository;

    /// <summary>Answers the names of its sounds.</summary>
    private static IEnumerable<string> ReadModel((EntityType Type, string Name) model)
    {
        var (store, address) = (AssetStore.Current, AddressableKey.GetCharacterAddress(model.Type, model.Name));
        store.TryLoad<FigureModel>($"figure/{model.Name}");

        return new[] { address.eventVfxKey, address.eventAfxKey, address.eventHitKey }.Select(store.TryLoad<EventFile>)
            .SelectMany(file => file?.Events ?? []).Select(each => each.Param).OfType<AudioEventInfo>().SelectMany(sound => sound.Clips);
    }
}
