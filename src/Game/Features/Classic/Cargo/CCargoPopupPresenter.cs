using Kav.Features.Classic.Lab;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Cargo;

/// <summary>The tabs of the cargo popup; EMPTY names its placeholder cell.</summary>
public enum CargoListType
{
    NONE = 0,
    ALL = 1,
    RESOURCES = 2,
    GEARS = 3,
    MISC = 4,
    EMPTY = 100,
}

/// <summary>One entry of a page: a <see cref="CResourceVO"/> or a <see cref="CUserHeroGearVO"/>.</summary>
public sealed record CCargoItemVO(CargoListType type, object vo);

public interface ICargoPopupView : IPopupView
{
    CargoListType CargoListType { get; set; }

    Observable<CargoListType> OnSelectTabAsObservable();

    GearCells Gears { get; }

    /// <summary>Shows so many cells of a kind, and answers them.</summary>
    List<TCell> InstantiateListCells<TCell>(CargoListType type, int count) where TCell : class;

    /// <summary>Fills the page up with placeholders, behind all other cells.</summary>
    void RefineEmptyCell(int currentCount);
}

public sealed class CCargoPopupView : FadingPopupView, ICargoPopupView
{
    public int m_DefaultPagePerCount = 28;

    [Child("tgl_Tab")]
    private Dictionary<CargoListType, Toggle> m_TabButtons = null!;

    [Child("stm_Cell")]
    private Dictionary<CargoListType, SceneObject> _cellTemplates = null!;

    public CargoListType CargoListType { get => m_TabButtons.Chosen(); set => m_TabButtons.Choose(value); }

    public GearCells Gears => field ??= new(_cellTemplates[CargoListType.GEARS]);

    public Observable<CargoListType> OnSelectTabAsObservable() => m_TabButtons.Choices();

    public List<TCell> InstantiateListCells<TCell>(CargoListType type, int count) where TCell : class =>
        _cellTemplates[type].ShowCells<TCell>(count);

    public void RefineEmptyCell(int currentCount) =>
        InstantiateListCells<ICargoEmptyCellView>(CargoListType.EMPTY, Math.Max(m_DefaultPagePerCount - currentCount, 0))
            .ForEach(cell => cell.Object.SetAsLastSibling());
}

/// <summary>All that the player owns on one page: the resources, then the gear.</summary>
public sealed class CCargoPopupPresenter : CPopupPresenter<ICargoPopupView>
{
    private const int OpenEffectMilliseconds = 500;

    private static readonly Comparer<ICargoCell> Order = Comparer<ICargoCell>.Create(Compare);

    private CargoListType m_CurrentCargoListType;

    private static CUserInfo User => CUserInfo.Instance;

    public static void Open() =>
        CPopupModel.Current.Open<CCargoPopupPresenter>(PopupTag.Cargo, PopupOptions.Additive, initTransform: false);

    /// <summary>Resources by kind; then gear by newness, grade, level, category, being worn, and age.</summary>
    public static int Compare(ICargoCell left, ICargoCell right)
    {
        return Keys(left).CompareTo(Keys(right));

        static (int, int, int, int, int, int, long) Keys(ICargoCell cell) =>
            (cell.TypeWeight, -cell.NewWeight, -(int)cell.Grade, -cell.Level, (int)cell.Category, -cell.MountWeight, cell.Idx);
    }

    public static CCargoItemVO[] GetListItems(CargoListType type)
    {
        var resources = CCargoResourceCellPresenter.Listed.Select(kind => new CResourceVO(kind, User.GetUserResource(kind)))
            .Where(resource => resource.qty > 0).Select(resource => new CCargoItemVO(CargoListType.RESOURCES, resource));

        var gears = User.UserHeroGears.Select(gear => new CCargoItemVO(CargoListType.GEARS, gear));

        return [.. resources.Concat(gears).Where(entry => type == CargoListType.ALL || entry.type == type)];
    }

    /// <param name="force">Builds the page even if it is the one shown.</param>
    public void OnLoadList(CargoListType type, bool force)
    {
        if (!force && type == m_CurrentCargoListType)
            return;

        var records = GetListItems(View.CargoListType = m_CurrentCargoListType = type).Select(entry => entry.vo).ToList();
        var resources = records.OfType<CResourceVO>().ToList();
        var resourceCells = View.InstantiateListCells<CCargoResourceCellPresenter>(CargoListType.RESOURCES, resources.Count);

        resourceCells.Zip(resources).ForAll(pair => AddResource(pair.First, pair.Second));

        // Gear is ordered beforehand, as the last cells of a long list come later.
        View.Gears.Show([.. records.OfType<CUserHeroGearVO>().OrderBy(gear => new ListedGear(gear), Order)], AddHeroGear);
        resourceCells.Concat<Component>(View.Gears.Shown).OrderBy(cell => (ICargoCell)cell, Order)
            .ForAll(cell => cell.Object.SetAsLastSibling());
        View.RefineEmptyCell(records.Count);
    }

    protected override void Init()
    {
        View.OnSelectTabAsObservable().Subscribe(tab => OnLoadList(tab, force: false)).AddTo(this);
        User.ObserveUpdateUserHeroGear.Subscribe(_ => OnLoadList(m_CurrentCargoListType, force: true)).AddTo(this);
        OnLoadList(View.CargoListType, force: true);
    }

    private static void AddHeroGear(CHeroGearCellPresenter cell, CUserHeroGearVO gear)
    {
        cell.Setup(gear);
        cell.ObserveClickCell()
            .Subscribe(_ => CHeroGearInfoPopupPresenter.Open(new() { HeroGearVO = gear }, PopupOptions.Additive)).AddTo(cell);
    }

    private void AddResource(CCargoResourceCellPresenter cell, CResourceVO resource)
    {
        cell.Setup(resource);

        if (resource.type == USER_RESOURCE_TYPE_12.EquipBoxes)
            cell.ObserveClickResource().Subscribe(_ => OnClickCellByEquipBoxes(cell).Forget()).AddTo(cell);
    }

    private async Task OnClickCellByEquipBoxes(CCargoResourceCellPresenter cell)
    {
        if (CCargoResourceCellPresenter.BoxesToOpen.Missing > 0)
        {
            Refusal.Toast(Words.Of("SERVER_SHORT_OF_EQUIP_BOXES"));
            return;
        }

        using var busy = EventSystemScope.Lock();

        cell.PlayOpenEffect();
        await this.Delay(OpenEffectMilliseconds, Clock.Scaled);
    }

    private sealed record ListedGear(CUserHeroGearVO HeroGearVO) : ICargoGear;
}
