namespace Kav.UserData;

public sealed partial class CUserInfo
{
    private readonly Subject<ObservableList<CUserHeroGearVO>> _heroGearsReplaced = new();

    public ObservableList<CUserHeroVO> UserHeroes => Heroes.Items;
    public Observable<CUserHeroVO> ObserveUpdateUserHero => Heroes.Updated;
    public Observable<CUserHeroVO> ObserveUpdateUserHeroWithResources => Heroes.Updated;

    public ObservableList<CUserHeroGearVO> UserHeroGears => HeroGears.Items;
    public Observable<CUserHeroGearVO> ObserveUpdateUserHeroGear => HeroGears.Updated;
    public Observable<ObservableList<CUserHeroGearVO>> ObserveUpdateUserHeroGearAll => _heroGearsReplaced;

    public ObservableList<CUserFormationVO> UserFormations => Formations.Items;
    public Observable<CUserFormationVO> ObserveUpdateUserFormation => Formations.Updated;
    public long CurrentFormationIdx { get; private set; }

    public ObservableList<CUserMaterialItemVO> UserMaterialItems => Materials.Items;
    public Observable<CUserMaterialItemVO> ObserveUpdateUserMaterialItem => Materials.Updated;

    /// <summary>The highest hero who must stay behind for want of a persona, while there is one to spare.</summary>
    public CUserHeroVO? UnlinkedHero => UserPersonas.Any(persona => persona.HeroIdx == NoHero)
        ? UserHeroes.Where(hero => !hero.HasPersona).MaxBy(hero => hero.Level)
        : null;

    /// <summary>A hero who could fill a free place of the squad, if only a persona that is to spare were linked.</summary>
    public CUserHeroVO? LeftBehind => UserHeroes.Count(hero => hero.HasPersona) < Limits.SquadSize ? UnlinkedHero : null;

    /// <summary>Whether the fabricator has a hero left to call. Some of the cast join only in the campaign.</summary>
    public bool HasHeroToCall =>
        Tables.LootboxRewardTable.GetRestCount(LootPreset.Hero, [.. UserHeroes.Select(hero => hero.HeroId)]) > 0;

    /// <summary>How much more gear the hold takes.</summary>
    public int RoomForGear => Math.Max(Tables.ConfigTable12.Data.cargo_max_capacity - UserHeroGears.Count, 0);

    internal OwnedCollection<CUserHeroVO> Heroes { get; } = new(hero => hero.HeroIdx);
    internal OwnedCollection<CUserHeroGearVO> HeroGears { get; } = new(gear => gear.HgearIdx);
    internal OwnedCollection<CUserFormationVO> Formations { get; } = new(formation => formation.FormationIdx);
    internal OwnedCollection<CUserMaterialItemVO> Materials { get; } = new(item => item.ItemId);

    public void AddUserHero(CUserHeroVO hero) => UserHeroes.Add(hero);
    public void RemoveUserHero(CUserHeroVO hero) => UserHeroes.Remove(hero);
    public void AddOrUpdateUserHero(CUserHeroVO hero) => Heroes.AddOrUpdate(hero);
    public bool HasUserHeroByCharId(int charId) => Heroes.Find(hero => hero.HeroId, charId) is not null;
    public CUserHeroVO? GetUserHero(long heroIdx) => Heroes.Find(heroIdx);

    public void AddUserHeroGear(CUserHeroGearVO gear) => UserHeroGears.Add(gear);
    public void RemoveUserHeroGearByGearIdx(long gearIdx) => HeroGears.Remove(gearIdx);
    public void UpdateUserHeroGearAll() => _heroGearsReplaced.OnNext(UserHeroGears);
    public CUserHeroGearVO? GetUserHeroGear(long gearIdx) => HeroGears.Find(gearIdx);
    public CUserHeroGearVO[] GetUserHeroGearsByHeroIdx(long heroIdx) => [.. UserHeroGears.Where(gear => gear.HeroIdx == heroIdx)];

    /// <summary>A spare gear of that item and level.</summary>
    public CUserHeroGearVO? GetUserHeroGear(int gearId, int level) =>
        UserHeroGears.FirstOrDefault(gear => gear.HgearId == gearId && gear.Level == level && gear.HeroIdx == NoHero);

    public CUserHeroGearVO? GetUserHeroGearByHeroIdxAndCategory(long heroIdx, ITEM_MOUNT_CATEGORY_TYPE category) =>
        UserHeroGears.FirstOrDefault(gear => gear.HeroIdx == heroIdx && gear.Category == category);

    public void SetCurrentFormationIdx(long formationIdx) => CurrentFormationIdx = formationIdx;
    public CUserFormationVO? GetUserFormation(long formationIdx) => Formations.Find(formationIdx);
    public bool HasUserMaterialItem(int itemId) => Materials.Has(itemId);
    public CUserMaterialItemVO? GetUserMaterialItem(int itemId) => Materials.Find(itemId);
    public void SetMaterialQuantity(int itemId, long quantity) =>
        AddOrUpdateUserMaterialItem(new() { ItemId = itemId, Quantity = quantity });

    /// <summary>Unlike the other additions this also counts as an update, so that a counter needs only one stream.</summary>
    public void AddUserMaterialItem(CUserMaterialItemVO item)
    {
        UserMaterialItems.Add(item);
        Materials.Updated.OnNext(item);
    }

    public void AddOrUpdateUserMaterialItem(CUserMaterialItemVO item)
    {
        if (!Materials.Update(item))
            AddUserMaterialItem(item);
    }

    internal void ReplaceMaterialItems(IEnumerable<CUserMaterialItemPacket> items)
    {
        var before = UserMaterialItems.Select(item => item.ItemId).ToList();
        Materials.Clear();

        foreach (var item in items)
            AddUserMaterialItem(item.ToVO());

        // A list leaves out what has run out, and counters must hear of that too.
        foreach (var itemId in before.Where(itemId => !HasUserMaterialItem(itemId)))
            Materials.Updated.OnNext(new() { ItemId = itemId });
    }
}
