using Engine.Animation;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Classic.Lab;

/// <summary>The effects of the upgrade screens' buttons.</summary>
public enum LabButtonType
{
    NONE,
    LEVEL_UP,
    TO_LEVEL_UP,
    MAX,
}

/// <summary>
/// What the panel and the popup that upgrade a gear share. The server is told which cells of the material list are marked, but no
/// gear counts as material so far: the list stays empty, and a level costs what it costs everywhere.
/// </summary>
public sealed class GearUpgradeBench : MonoBase
{
    [Child("trs_Cell")]
    private CHeroGearCellPresenter m_HeroGearCellView = null!;

    [Child("stm_Material")]
    private SceneObject m_CellTemplate = null!;

    [Child("tgl_ExceptUnique")]
    private Toggle m_ExceptUniqueToggle = null!;

    [Child("sp_Exp")]
    private Image m_ExpGageImage = null!;

    [Child("sp_ExpectedExp")]
    private Image m_ExpectedExpGageImage = null!;

    [Child("btn_AutoSelect")]
    private Button m_AutoSelectButton = null!;

    private List<CHeroGearCellPresenter> _materials = [];
    private CUserHeroGearVO m_CurrentVO = null!;
    private Label txt_GearName = null!;
    private PriceTag trs_Price = null!;

    public bool IsExceptUnique => m_ExceptUniqueToggle.IsOn;

    public bool IsEnabledAutoSelect { set => m_AutoSelectButton.Interactable = value; }

    /// <summary>Replaces the former gear.</summary>
    /// <param name="showStats">Called now, and after each change of the gear.</param>
    public void Setup(CUserHeroGearVO vo, Action<CUserHeroGearVO> showStats)
    {
        ClearDisposable();
        m_HeroGearCellView.Setup(m_CurrentVO = vo);
        trs_Price.Buy.Action = () => LevelUp().Forget();
        trs_Price.Short.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_EQUIPMENT_DONT_LEVELUP");
        m_ExceptUniqueToggle.Values.Subscribe(_ => OnLoadList()).AddTo(this);
        Price.ObserveStores().Subscribe(_ => trs_Price.Show(GrowthPrices.NextLevel(vo))).AddTo(this);

        CUserInfo.Instance.ObserveUpdateUserHeroGear.Where(gear => gear.HgearIdx == vo.HgearIdx).Prepend(vo).Subscribe(gear =>
        {
            txt_GearName.Text = gear.HeroItemData?.name ?? "";
            (m_ExpGageImage.Amount, m_ExpectedExpGageImage.Amount) = (Share(gear.Level), Share(gear.Level + 1));
            trs_Price.Show(GrowthPrices.NextLevel(gear));
            showStats(gear);
        }).AddTo(this);

        float Share(int level) => Math.Min((float)level / vo.MaxLevel, 1);
    }

    public void OnLoadList()
    {
        _materials = m_CellTemplate.ShowCells<CHeroGearCellPresenter>(0);
        IsEnabledAutoSelect = _materials.Count > 0;
    }

    public Observable<Unit> OnClickAutoSelectAsObservable() => m_AutoSelectButton.Clicked;

    public void SelectAll(bool isSelected) => _materials.ForEach(cell => cell.IsSelected = isSelected);

    public void PlayGearUpgradeButtonEffect(LabButtonType type)
    {
        if (type is LabButtonType.TO_LEVEL_UP or LabButtonType.LEVEL_UP)
            Object.Get<Animator>()!.Play(type == LabButtonType.LEVEL_UP ? "hit_green" : "hit_purple", 0);
    }

    private async Task LevelUp()
    {
        long[] consumed = [.. _materials.Where(cell => cell.IsSelected).Select(cell => cell.Idx)];
        var request = new CApplyLevelupHeroGearProtocolParameter { hgear_idx = m_CurrentVO.HgearIdx, consume_hgears_idx = consumed };

        if (await this.Spend(request) is null)
            return;

        Sounds.Play("grow.forge");
        PlayGearUpgradeButtonEffect(LabButtonType.LEVEL_UP);
        OnLoadList();
    }
}
