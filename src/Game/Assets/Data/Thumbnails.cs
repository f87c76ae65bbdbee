using Engine.Assets.Pictures;

namespace Kav.Assets.Data;

/// <summary>A data asset that is kept in a repository under an id.</summary>
public interface IAssetData<out TKey>
{
    TKey Key { get; }
}

/// <summary>A data asset that has a small picture for lists.</summary>
public abstract class ThumbnailData
{
    public Picture? ThumbTexture;
}

public sealed class HeroGearAsset12Data : ThumbnailData, IAssetData<int>
{
    public int HeroGearId;

    public int Key => HeroGearId;
}

public sealed class PersonaSkillAsset12Data : ThumbnailData, IAssetData<int>
{
    public int PersonaSkillId;

    public int Key => PersonaSkillId;
}

public sealed class CharacteristicAssetData : ThumbnailData
{
    public CHARACTERISTIC_TYPE CharacteristicType;
    public Picture? BattleTexture;
}

public sealed class ItemAssetData : ThumbnailData
{
    public int ItemId;
}

public sealed class SkillAssetData : ThumbnailData
{
    public int SkillId;
}

/// <summary>The pictures of one scanner's symbols, by symbol.</summary>
public sealed class ScanAssetData
{
    public int ScanType;
    public Dictionary<int, Picture> SymbolThumbTextures = [];
}
