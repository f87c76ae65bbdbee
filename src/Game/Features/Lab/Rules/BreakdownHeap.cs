namespace Kav.Features.Lab.Rules;

/// <summary>Why a gear cannot be broken down.</summary>
public enum DISABLED_TYPE
{
    None = 0,
    Equipped = 1,
    Locked = 2,

    /// <summary>The item table does not allow it.</summary>
    Unbreakable = 3,
}

/// <summary>The gear chosen to be broken down, in the order of choosing, and what it will leave.</summary>
/// <param name="takesWorn">Lets the player choose worn gear by hand.</param>
public sealed class BreakdownHeap(int capacity, bool takesWorn = false)
{
    private readonly List<CUserHeroGearVO> _gears = [];

    public int Capacity => capacity;

    public IReadOnlyList<CUserHeroGearVO> Gears => _gears;

    public bool IsFull => _gears.Count >= capacity;

    /// <summary>A gear that is worn and locked counts as worn.</summary>
    public static DISABLED_TYPE ObstacleOf(CUserHeroGearVO gear) => gear switch
    {
        { HeroIdx: not CUserInfo.NoHero } => DISABLED_TYPE.Equipped,
        { Locked: true } => DISABLED_TYPE.Locked,
        { HeroItemData.recycling: 1 } => DISABLED_TYPE.None,
        _ => DISABLED_TYPE.Unbreakable,
    };

    /// <summary>What the player is asked before gear is broken down that leaves this.</summary>
    public static string QuestionFor((long Mineral, Dictionary<int, long> Items) yield)
    {
        var remains = yield.Items.Select(item => Cost.Material(item.Key, item.Value)).ToList();

        if (yield.Mineral > 0)
            remains.Add(Cost.Minerals(yield.Mineral));

        return Words.Of("MSG_DECOMPOSITION_GUIDE", string.Join(Words.Of("COMMON_AND"), remains.Select(part => part.TextOf(part.Required))));
    }

    public bool Contains(CUserHeroGearVO gear) => _gears.Contains(gear);

    /// <summary>Answers false, and changes nothing, if there is no room or the gear is protected or chosen already.</summary>
    public bool Add(CUserHeroGearVO gear)
    {
        if (IsFull || Contains(gear) || IsProtected(gear))
            return false;

        _gears.Add(gear);
        return true;
    }

    /// <summary>Fills up with gear that nobody will miss: below rare, and never levelled. Answers how many it took.</summary>
    public int AddSpares(IEnumerable<CUserHeroGearVO> gears) =>
        gears.Where(gear => gear is { HeroIdx: CUserInfo.NoHero, Level: 1, HeroItemData.grade: < ITEM_GRADE_TYPE.RARE }).Count(Add);

    /// <summary>What the player is told when <see cref="AddSpares"/> has taken none.</summary>
    public string NoSparesText => IsFull
        ? Words.Of("DECOMPOSITION_SYSMSG_CANNOTSELECT_MAX_COUNT", Capacity)
        : Words.Of("DECOMPOSITION_NO_SPARES");

    public bool Remove(CUserHeroGearVO gear) => _gears.Remove(gear);

    /// <summary>Takes out what has been locked or put on since it was chosen.</summary>
    public void DropProtected() => _gears.RemoveAll(IsProtected);

    public void Clear() => _gears.Clear();

    /// <summary>The minerals, and the materials by item id.</summary>
    public (long Mineral, Dictionary<int, long> Items) Yield() => _gears.Aggregate(
        (Mineral: 0L, Items: new Dictionary<int, long>()),
        (sum, gear) => Tables.ItemLevelUpTable.GetDecompositionRewardResources(gear, DECOMPOSITION_TYPE.ADD, sum.Items, sum.Mineral));

    private bool IsProtected(CUserHeroGearVO gear) =>
        takesWorn ? gear is not { Locked: false, HeroItemData.recycling: 1 } : ObstacleOf(gear) != DISABLED_TYPE.None;
}
