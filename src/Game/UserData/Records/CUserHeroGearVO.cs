using Kav.Battle.Rules;

namespace Kav.UserData;

/// <summary>A piece of hero gear. Each level is an item of its own, so the item id changes as it grows.</summary>
public sealed class CUserHeroGearVO
{
    public long HgearIdx;
    public long HeroIdx = CUserInfo.NoHero;
    public int HgearId;
    public int GroupId;
    public ITEM_MOUNT_CATEGORY_TYPE Category;
    public int Level;
    public int LevelId;
    public int Exp;
    public bool Locked;

    /// <summary>The last change announced was putting it on or taking it off. Whether it is worn, the hero index tells.</summary>
    public bool IsMount;

    public Dictionary<string, float> MainOption = [];
    public Dictionary<string, float> RandomOption = [];

    public int GetItemId => HgearId;

    public int GetLevel => Level;

    public ItemData2TableData? HeroItemData => Tables.ItemData2Table[HgearId];

    public int GetLevelId => HeroItemData?.level_id ?? 0;

    public int MaxLevel => Tables.ItemData2Table.Values.LastOrDefault(item => item.group_id == GroupId)?.level ?? 0;

    public bool IsMaxLevel => MaxLevel == Level;

    public int GetPower() => CombatPowerUtil.GetByHeroGearIdx(HgearIdx);

    /// <summary>What <see cref="MainOption"/> will be after one more level; null at the top level.</summary>
    public Dictionary<string, float>? NextMainOption() =>
        Tables.ItemData2Table.Values.FirstOrDefault(item => item.group_id == GroupId && item.level == Level + 1) is { } next
            ? Tables.ItemStatOperation2Table.FindByParentId(next.id)
                .ToDictionary(line => line.function_factor, line => (float)line.function_value)
            : null;

    internal void SetMainOptions(IEnumerable<CFunctionFactorPacket> options)
    {
        MainOption.Clear();

        foreach (var option in options)
            MainOption[option.key] = option.value;
    }
}
