using Kav.Battle.Rules;

namespace Kav.UserData;

/// <summary>A hero of the player's.</summary>
public sealed class CUserHeroVO
{
    public long HeroIdx;
    public string Name = "";
    public int HeroId;
    public int Level;
    public int Zodiac;

    /// <summary>A mark of the screens: the hero has already fought in the running adventure.</summary>
    public bool isAdventurePlayed;

    public ActorBasicTableData? ActorData => Tables.HeroBasicTable[HeroId]
        ?? MissingRow.Note<ActorBasicTableData>($"HeroBasicTable 에 영웅Id : {HeroId} 데이터가 없습니다.");

    /// <summary>The name that the player gave, else the one from the cast.</summary>
    public string ShownName => Name is { Length: > 0 } ? Name : ActorData?.name ?? "";

    public ELEMENT_TYPE_12 Element => ActorData?.element ?? default;

    public int MaxLevel => Tables.ConfigTable12.Data.hero_max_level;

    public bool IsMaxLevel => Level >= MaxLevel;

    public bool HasPersona => CUserInfo.Instance.GetUserPersonaByHeroIdx(HeroIdx) is not null;

    public int GetPower(bool withPersona = true) => CombatPowerUtil.GetCompleteValueByHeroIdx(HeroIdx, withPersona);

    public static CUserHeroVO Create(long heroIdx, int heroId, int level, int zodiac) =>
        new() { HeroIdx = heroIdx, HeroId = heroId, Level = level, Zodiac = zodiac };

    /// <summary>A copy to try levels on; it has no name.</summary>
    public CUserHeroVO Clone() => Create(HeroIdx, HeroId, Level, Zodiac);
}
