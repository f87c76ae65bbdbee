using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Assets.Data;

/// <summary>Data assets by id, with a placeholder picture for every id that has none.</summary>
public sealed partial class CAssetDataContainer : CSingleton<CAssetDataContainer>
{
    public const string Label = "AssetContainer";
    public const string HeroGearsPath = Root + "HeroGears/" + Placeholder;
    public const string PersonaSkillsPath = Root + "PersonaSkills/" + Placeholder;
    public const string SquadSkillsPath = Root + "SquadSkills/";
    public const string MonstersPath = Root + "Monsters/";

    private const string Root = CAddressableLoader.ADDRESSABLE_RESOURCES_BASE + "/Container/";
    private const string Placeholder = "_TBD.png";

    private Dictionary<int, HeroGearAsset12Data>? m_HeroGearAssetDataRepository;

    public Picture? m_HeroGearTempThumbnail { get; private set; }

    public Picture? m_PersonaSkillTempThumbnail { get; private set; }

    public Picture? m_SquadSkillTempThumbnail { get; private set; }

    public Picture? m_MonsterTempThumbnail { get; private set; }

    /// <summary>Always true: an unknown gear gets a record with the placeholder, the same one each time.</summary>
    public bool TryGetHeroGearAssetData(int heroGearId, out HeroGearAsset12Data data)
    {
        var repository = LoadRepository(ref m_HeroGearAssetDataRepository);

        data = repository[heroGearId] = repository.GetValueOrDefault(heroGearId)
            ?? new HeroGearAsset12Data { HeroGearId = heroGearId, ThumbTexture = AddressableManager.LoadOrWarn<Picture>(HeroGearsPath) };

        return true;
    }

    public void ClearRepositorys() => ReleaseRepository(ref m_HeroGearAssetDataRepository);

    /// <summary>Fills a repository that does not exist yet. A record that is unreadable, or whose id is taken, is passed over.</summary>
    public Dictionary<TKey, TData> LoadRepository<TKey, TData>(ref Dictionary<TKey, TData>? repository)
        where TKey : notnull
        where TData : class, IAssetData<TKey>
    {
        if (repository is not null)
            return repository;

        repository = [];

        foreach (var entry in AssetStore.Current.Catalogue.WithLabel(Label).Where(entry => entry.Type == typeof(TData).Name))
        {
            if (AddressableManager.LoadOrWarn<TData>(entry.Address) is { } data && !repository.TryAdd(data.Key, data))
                Log.Warning($"'{entry.Address}' has the id {data.Key}, which is taken.");
        }

        return repository;
    }

    public void ReleaseRepository<TKey, TData>(ref Dictionary<TKey, TData>? repository)
        where TKey : notnull
        where TData : class
    {
        repository?.Values.ForAll(AssetStore.Current.Release);
        repository = null;
    }
}
