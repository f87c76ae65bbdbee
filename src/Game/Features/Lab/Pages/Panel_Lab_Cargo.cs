using Kav.Battle.Rules;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;

namespace Kav.Features.Lab;

public sealed class Data_PanelLabCargo : ISetData
{
    /// <summary>The slot that was tapped; NONE lists all gear.</summary>
    public ITEM_MOUNT_CATEGORY_TYPE category;
    public required CUserHeroVO heroVO;
}

/// <summary>The player's gear, opened over a hero's page: to be levelled up, put on that hero, or taken off whoever wears it.</summary>
public sealed partial class Panel_Lab_Cargo : GearPanel
{
    private CUserHeroVO m_CurrentHeroVO = null!;

    [Child("trs_Storage")]
    private Panel_CargoStorage m_CargoStorage = null!;

    private Label txt_ForHero = null!;
    private Image tex_ForHero = null!;
    private Button btn_Equip_Gear = null!;
    private Button btn_UnEquip_Gear = null!;
    private Button btn_Move = null!;
    private Button btn_Bg = null!;

    private static Panel_Lab_Main? Lab => Panel_Lab_Main.Current;

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelLabCargo)data;
        var hero = LabActor.Of(m_CurrentHeroVO = wish.heroVO);

        InitPanelUI();
        txt_ForHero.Text = Words.Of("LAB_GEAR_FOR", hero.Name);
        tex_ForHero.Picture = hero.Portrait;

        m_CargoStorage.SetData(new Data_PanelCargoStorage
        {
            category = wish.category,
            parent_panel = CConstants.BelowHudPanelTag.LabHeroDetail,
            hero_idx = hero.Idx,
            hGearVO = User.GetUserHeroGearByHeroIdxAndCategory(hero.Idx, wish.category),
        });
    }

    public override bool IsWindow => true;

    public override void OnEscape()
    {
        if (!m_CargoStorage.CloseSortWindow())
            m_CargoStorage.btn_Close_Gear.Click();
    }

    public void ClosePanel()
    {
        Lab?.GetHeroPanel?.ActiveHideUIForLabCargo = true;
        UiManager.Instance.DestroyPanel(Name);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Bg.Action = m_CargoStorage.btn_Close_Gear.Action = ClosePanel;
        btn_Equip_Gear.Action = () => Mount(m_CurrentHeroVO.HeroIdx, isMount: true);
        btn_UnEquip_Gear.Action = () => Mount(m_CurrentVO!.HeroIdx, isMount: false);
        btn_Move.Action = OpenBreakdown;
    }

    protected override void ShowGear(CUserHeroGearVO gear)
    {
        btn_Equip_Gear.SetActive(gear.HeroIdx == CUserInfo.NoHero);
        btn_UnEquip_Gear.SetActive(gear.HeroIdx != CUserInfo.NoHero);
    }

    protected override void OpenWearer(CUserHeroGearVO gear)
    {
        Lab?.SetTargetMenu = LAB_CATEGORY.GEARS;
        Lab?.OnLoadActorPanel(ACTOR_TYPE.HERO, gear.HeroIdx, isUpdate: false);
    }

    // The page sends it: this panel is gone by the time a slow line answers, and the page shows the result.
    private void Mount(long heroIdx, bool isMount)
    {
        var gear = m_CurrentVO!;

        ClosePanel();

        Lab?.GetHeroPanel?.Mount(new CApplyMountHeroGearProtocolParameter
        {
            hero_idx = heroIdx,
            hgear_idx = gear.HgearIdx,
            hgears_idx = [gear.HgearIdx],
            is_mount = isMount,
        }).Forget();
    }

    private void OpenBreakdown()
    {
        Panel_Cargo.Open(new Data_PanelCargo
        {
            category = CargoMenuType.DECOMPOSITION,
            entryContent = ContentType.Lab,
            beforeContentType = Lab?.BeforeContentType ?? ContentType.Lobby,
        });

        Lab?.OnHide();
        OnHide();
    }
}
