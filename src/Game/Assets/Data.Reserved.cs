using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Assets.Data;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CAssetDataContainer
{
    public async Task LoadTempThumbnails()
    {
        m_HeroGearTempThumbnail = await CResources.AsyncLoadTask<Picture>(HeroGearsPath);
        m_PersonaSkillTempThumbnail = await CResources.AsyncLoadTask<Picture>(PersonaSkillsPath);
        m_SquadSkillTempThumbnail = await CResources.AsyncLoadTask<Picture>(SquadSkillsPath + Placeholder);
        m_MonsterTempThumbnail = await CResources.AsyncLoadTask<Picture>(MonstersPath + Placeholder);
    }

    /// <summary>The pictures whose addresses start with a prefix, by the rest of the address without its suffix.</summary>
    public async Task<Dictionary<string, Picture>> FindAssets(IEnumerable<AssetEntry> locations, string prefix)
    {
        var found = new Dictionary<string, Picture>();

        foreach (var address in locations.SelectMany(entry => entry.Names).Where(address => address.StartsWith(prefix)))
            found.Add(Path.ChangeExtension(address[prefix.Length..], null), await CResources.AsyncLoadTask<Picture>(address));

        return found;
    }
}
