using Kav.App;
using Kav.Ui.Hud;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.Features.Classic.Scanner;

/// <summary>The widgets of an older scan HUD, without its buttons. A type is a symbol's id; the jackpot counts as fuel.</summary>
public interface IScanHud
{
    /// <summary>The name of a hero's thumbnail.</summary>
    string ProfileUrl { set; }

    int Level { set; }

    long ExpGauge { set; }

    long Dna { set; }

    long SpecialPieces { set; }

    long EquipBoxes { set; }

    long SkillBooks { set; }

    long Minerals { set; }

    long Fuels { set; }

    void UpdateHitResource(int type, long value, bool bigHit);

    void PlayLoopEffect(int type);

    /// <summary>Where the counter's icon of a resource type is. Zero for a type that has no counter.</summary>
    Vector3 GetIconPosition(int type);
}

/// <summary>The widgets of an older scan HUD, with its buttons.</summary>
public interface IScanHudView : IScanHud
{
    bool EnableBack { set; }

    Observable<Unit> OnClickBackAsObservable();

    Observable<Unit> OnClickSettingsAsObservable();

    Observable<Unit> OnClickFuelShopAsObservable();
}

/// <summary>The player's photo and level, and six counters.</summary>
public class ScanHudView : View, IScanHud
{
    [Child("txt_Level")]
    private Label m_Level = null!;

    [Child("sp_Exp")]
    private Image m_ExpGauge = null!;

    [Child("tex_Photo")]
    private Image m_ProfileThumnail = null!;

    [Child("grp_Resources")]
    private Dictionary<int, ResourceCounter> _groups = null!;

    public string ProfileUrl { set => m_ProfileThumnail.Picture = ProfileDialog.Portrait(value); }

    public int Level { set => m_Level.SetAmount(value); }

    public long ExpGauge { set => m_ExpGauge.Amount = CUserInfo.Instance.LevelProgressAt(value); }

    public long Dna { set => Write(DNAs, value); }

    public long SpecialPieces { set => Write(USER_RESOURCE_TYPE_12.SpecialPieces, value); }

    public long EquipBoxes { set => Write(USER_RESOURCE_TYPE_12.EquipBoxes, value); }

    public long SkillBooks { set => Write(USER_RESOURCE_TYPE_12.SkillBooks, value); }

    public long Minerals { set => Write(USER_RESOURCE_TYPE_12.Minerals, value); }

    public long Fuels { set => Write(USER_RESOURCE_TYPE_12.Fuels, value); }

    public void UpdateHitResource(int type, long value, bool bigHit) => Group(type)?.ShowGain(value, bigHit ? "5" : "3");

    public void PlayLoopEffect(int type) => Group(type)?.Animator.Play("loop");

    public Vector3 GetIconPosition(int type) => new(Group(type)?.trs_Icon.CanvasBounds.Centre ?? Vector2.Zero, 0);

    private void Write(USER_RESOURCE_TYPE_12 type, long amount) => _groups[(int)type].txt_Value.SetAmount(amount);

    private ResourceCounter? Group(int type) => _groups.GetValueOrDefault(CUserInfo.IsFuel(type) ? (int)USER_RESOURCE_TYPE_12.Fuels : type);
}

/// <summary>The older scan HUD's counters with back, settings and fuel shop.</summary>
public sealed class CScanHudView : ScanHudView, IScanHudView, IBackKeyHud
{
    [Child("btn_Settings")]
    private Button m_SettingsButton = null!;

    [Child("btn_Back")]
    private Button m_SubBackButton = null!;

    [Child("btn_FuelShop")]
    private Button m_FuelShopButton = null!;

    // The fuel shop leads away as well.
    public bool EnableBack { set => m_SubBackButton.Interactable = m_FuelShopButton.Interactable = value; }

    public Observable<Unit> OnClickBackAsObservable() => m_SubBackButton.Clicked;

    public Observable<Unit> OnClickSettingsAsObservable() => m_SettingsButton.Clicked;

    public Observable<Unit> OnClickFuelShopAsObservable() => m_FuelShopButton.Clicked;

    public void OnEscape() => m_SubBackButton.OnClick(default);
}
