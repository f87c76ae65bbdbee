using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

/// <summary>The lab's first screen: lists of linked pairs, heroes, personas and gear, from which their pages open.</summary>
public sealed partial class CLabMainPresenter : CBelowHudPanelPresenter<ILabMainView>, IClickHandler, ILobbyLab
{
    public static readonly string Address = LabScreens.AddressOf("UI_LabMain");

    private LabListType m_CurrentLabListType = LabListType.SOUL_DIVE;
    private IEnumerable<ILabListCell> _cells = [];

    private static CUserInfo User => CUserInfo.Instance;

    private GearCells GearList => field ??= new(View.CellTemplate(LabListType.GEARS_HEROES)!);

    public static string GetClientStringByElement(ELEMENT_TYPE_12 element) => ActorFacts.ElementKey(element);

    public static void TestOpenDetailsHeroGearList() => CDetailsHeroGearListPopupPresenter.Open(new() { heroIdx = 1 });

    /// <summary>Runs at every entry, and begins with the soul-dive list.</summary>
    public void Setup()
    {
        CLogger.Log("### Enter Lab !!!!");
        ClearDisposable();

        View.OnClickMenuAsObservable().Subscribe(SwitchTo).AddTo(this);
        View.OnChangeFilterAsObservable().Merge(View.SortBar.Changed).Subscribe(_ => ListFromTop(m_CurrentLabListType)).AddTo(this);

        User.ObserveUpdateUserHero.AsUnitObservable().Merge(User.ObserveUpdateUserPersona.AsUnitObservable())
            .Where(_ => IsActiveAndEnabled).Subscribe(_ => OnLoadList(m_CurrentLabListType)).AddTo(this);

        SwitchTo(LabListType.SOUL_DIVE);
    }

    public void ShowTitle()
    {
        if (LabScreens.Lobby.m_ActivePanelTag is not (BelowHudPanelTag.LabMain or BelowHudPanelTag.None))
            return;

        LabScreens.SetTitle(m_CurrentLabListType switch
        {
            LabListType.HEROES => "Heroes",
            LabListType.PERSONAS => "Personas",
            LabListType.SOUL_DIVE => "Soul Dive",
            _ => "Cargo",
        });
    }

    public override void OnReopen()
    {
        base.OnReopen();
        OnLoadList(m_CurrentLabListType);
    }

    public void OnLoadList(LabListType type)
    {
        (View.LabListType, View.VisibleNoDataUI, m_CurrentLabListType, _cells) = (type, false, type, []);

        switch (type)
        {
            case LabListType.HEROES: LoadHeroes(); break;
            case LabListType.PERSONAS: LoadPersonas(); break;
            case LabListType.SOUL_DIVE: LoadPairs(); break;
            case LabListType.GEARS_ALL: View.CargoUI.Setup(ITEM_MOUNT_CATEGORY_TYPE.NONE); break;
            case LabListType.GEARS_HEROES: LoadGears(); break;
        }
    }

    public void SetFiltersBySoulDive(ELEMENT_TYPE_12 element, SOUL_DIVE_TYPE soulDive)
    {
        (View.ElementFilter, View.SoulDiveFilter) = (element, soulDive);
        OnLoadList(m_CurrentLabListType);
    }

    public void ClearMenuOfListCells() => _cells.ForAll(cell => cell.ShowMenu = false);

    public void OnClick(PointerEvent pointer) => ClearMenuOfListCells();

    private static void OpenSoulDive(CUserHeroVO hero)
    {
        if (User.UserPersonas.Any(persona => persona.Element == hero.Element))
            CLabSoulDiveDetailPanelPresenter.Open(new() { heroIdx = hero.HeroIdx });
        else
            CSystemMessagePopupPresenter.Open("SYSMSG_SOULDIVE_NOHAVE_ELEMENT_PERSONA", GetClientStringByElement(hero.Element));
    }

    private void SwitchTo(LabListType type)
    {
        (View.OpenedFilterWindow, View.ElementFilter) = (false, ELEMENT_TYPE_12.ALL);
        (View.WeaponFilter, View.SoulDiveFilter) = (HERO_WEAPON_TYPE_12.ALL, SOUL_DIVE_TYPE.ALL);
        View.SortBar.Value = new(type == LabListType.SOUL_DIVE ? SortType.COMBAT_POWER : SortType.LEVEL, OrderType.DESC);
        ListFromTop(type);
    }

    private void ListFromTop(LabListType type)
    {
        OnLoadList(type);
        View.CellTemplate(type)?.Rewind();
    }

    private void LoadHeroes()
    {
        var heroes = View.SortBar.Value.Heroes(View.ElementFilter, View.WeaponFilter);

        foreach (var (cell, hero) in ShowActors<CLabHeroListCellPresenter>(heroes.Count).Zip(heroes))
        {
            cell.Setup(hero);
            cell.ObserveClickCell()
                .Subscribe(idx => CLabHeroDetailPanelPresenter.Open(new() { heroIdx = idx, heroes = heroes })).AddTo(cell);
        }
    }

    private void LoadPersonas()
    {
        var personas = View.SortBar.Value.Personas(View.ElementFilter, View.WeaponFilter);

        foreach (var (cell, persona) in ShowActors<CLabPersonaListCellPresenter>(personas.Count).Zip(personas))
        {
            cell.Setup(persona, CUserInfo.NoHero);
            cell.ObserveClickCell()
                .Subscribe(idx => CLabPersonaDetailPanelPresenter.Open(new() { personaIdx = idx, personas = personas })).AddTo(cell);
        }
    }

    private void LoadPairs()
    {
        var heroes = View.SortBar.Value.Pairs(View.ElementFilter, HERO_WEAPON_TYPE_12.ALL, View.SoulDiveFilter);

        foreach (var (cell, hero) in ShowActors<CSoulDiveCellPresenter>(heroes.Count).Zip(heroes))
        {
            cell.Setup(hero);
            cell.ObserveClickCell().Subscribe(_ => OpenSoulDive(hero)).AddTo(cell);

            if (hero.HasPersona)
                cell.SetPlaySoulDiveEffect();
        }
    }

    private void LoadGears()
    {
        var gears = User.UserHeroGears.OrderByDescending(gear => gear.Level).ThenBy(gear => gear.HeroIdx).ToList();

        GearList.Show(gears, (cell, gear) =>
        {
            cell.Setup(gear);
            cell.ObserveClickCell().Subscribe(_ => _cells.ForAll(other => other.ShowMenu = other.CellObject == cell.Object)).AddTo(cell);

            cell.ObserveClickInfo().Subscribe(_ =>
            {
                CHeroGearInfoPopupPresenter.Open(new() { HeroGearVO = gear }, PopupOptions.Single);
                ClearMenuOfListCells();
            }).AddTo(cell);
        });

        _cells = GearList.Shown;
    }

    private List<TCell> ShowActors<TCell>(int count) where TCell : class
    {
        var cells = View.CellTemplate(m_CurrentLabListType)!.ShowCells<TCell>(count);

        ShowTitle();
        (View.VisibleNoDataUI, _cells) = (count == 0, cells.OfType<ILabListCell>());
        return cells;
    }
}
