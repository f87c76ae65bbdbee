namespace Kav.Features.Classic.Lab;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CHeroGearCellPresenter
{
    public void PlayNewEffect() => View.PlayEffect($"{HeroGearVO.HeroItemData?.grade}");

    public Observable<long> ObserveClickEquip() => ObserveMenu(HeroGearCellMenuMask.Equip);

    public Observable<long> ObserveClickChange() => ObserveMenu(HeroGearCellMenuMask.Change);
}

public sealed partial class CHeroGearUpgradePanelPresenter
{
    public void ClearFrameOfListCells() => View.Bench.SelectAll(false);
}

public sealed partial class CLabMainPresenter
{
    public void SetFilters(ELEMENT_TYPE_12 element, HERO_WEAPON_TYPE_12 weapon)
    {
        (View.ElementFilter, View.WeaponFilter) = (element, weapon);
        OnLoadList(m_CurrentLabListType);
    }
}

public sealed partial class CLabPersonaListCellPresenter
{
    public Observable<long> ObserveChooseCell() => ObserveClickCell();
}
