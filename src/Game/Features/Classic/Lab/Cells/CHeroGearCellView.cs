using Engine.Animation;
using Kav.Features.Lab.Cargo;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lab;

/// <summary>The buttons of a gear cell's menu.</summary>
[Flags]
public enum HeroGearCellMenuMask
{
    Info = 1,
    Equip = 2,
    Change = 4,
}

public interface IHeroGearCellView
{
    /// <summary>The picture, level, marks and lock, which are those of the cargo's cell.</summary>
    GridItem_HeroGearCell Face { get; }

    bool IsNew { set; }

    bool IsAlarm { set; }

    bool IsUseLockUI { set; }

    bool ShowMenu { set; }

    HeroGearCellMenuMask MenuMask { set; }

    Observable<Unit> OnClickMenuAsObservable(HeroGearCellMenuMask entry);

    void PlayEffect(string stateName);
}

public sealed class CHeroGearCellView : View, IHeroGearCellView
{
    [Child("btn_Gear")]
    private GridItem_HeroGearCell _face = null!;

    [Child("trs_Lock")]
    private SceneObject m_LockUI = null!;

    [Child("trs_New")]
    private SceneObject m_NewUI = null!;

    [Child("sp_Alarm")]
    private SceneObject m_AlarmUI = null!;

    [Child("trs_Menu")]
    private SceneObject m_MenuUI = null!;

    [Child("btn_Entry")]
    private Dictionary<HeroGearCellMenuMask, Button> _menu = null!;

    public GridItem_HeroGearCell Face => _face;

    public bool IsNew { set => m_NewUI.SetActive(value); }

    public bool IsAlarm { set => m_AlarmUI.SetActive(value); }

    public bool IsUseLockUI { set => m_LockUI.SetActive(value); }

    public bool ShowMenu { set => m_MenuUI.SetActive(value); }

    public HeroGearCellMenuMask MenuMask { set => _menu.ForAll(entry => entry.Value.SetActive(value.HasFlag(entry.Key))); }

    public Observable<Unit> OnClickMenuAsObservable(HeroGearCellMenuMask entry) => _menu[entry].Clicked;

    public void PlayEffect(string stateName) => Object.Get<Animator>()?.Play(stateName, 0);
}

/// <summary>A gear in a hero's slot, or among those that are to be broken down.</summary>
public sealed class CHeroGearEquippedCellView : GradedCell
{
    [Child("txt_Level")]
    private Label m_LevelText = null!;

    [Child("btn_TakeBack")]
    private Button m_RemoveButton = null!;

    public long GearIdx { get; private set; }

    public bool RemoveIcon { set => m_RemoveButton.SetActive(value); }

    public Observable<Unit> OnClickRemoveAsObservable() => m_RemoveButton.Clicked;

    public void Show(CUserHeroGearVO gear)
    {
        GearIdx = gear.HgearIdx;
        m_LevelText.SetAmount(gear.Level);
        ShowItem(gear.HeroItemData);
    }
}
