using Engine.Animation;
using Engine.Assets.Pictures;
using Kav.Features.Scanner;
using Kav.Sound;

namespace Kav.Features.Collection;

/// <summary>One zone of the collection map: a minigame round with the medal won in it.</summary>
public sealed class CCollectionZonePresenter : Presenter<ICollectionZoneView>
{
    private readonly Subject<CCollectionZonePresenter> m_OnEnterScan = new();
    private CCollectionListPacket m_Data = new();

    /// <summary>The zone's place among the scanner's zones, from 0.</summary>
    public int CollectionId { get; private set; }

    public int CollectionStatus => m_Data.status;

    public Observable<CCollectionZonePresenter> ObserveEnterScan() => m_OnEnterScan;

    public void Init() => View.OnClickCollectionAsObservable().Subscribe(_ =>
    {
        CUserInfo.Instance.ClearLobbyDestContent();
        m_OnEnterScan.OnNext(this);
    }).AddTo(this);

    public void Setup(CCollectionListPacket data, int collectionId, bool hasNewMedal)
    {
        var user = CUserInfo.Instance;

        (m_Data, CollectionId) = (data, collectionId);
        View.Medal.Setup(hasNewMedal && collectionId == user.CurrentCollectionIdx ? user.CurrentCollectionStatus : data.status);
        View.IsUnplayed = data.status == 0;
    }

    public void UpdateMedal()
    {
        View.Medal.Setup(m_Data.status);
        CUserInfo.Instance.SetCurrentCollectionStatus(m_Data.status);
    }

    /// <summary>Shows it unlit, with the name and landmark that it has in that minigame.</summary>
    public void Show(Picture plate, int minigame)
    {
        SetBg(plate);
        View.SetPlace(CollectionId + 1, MiniGameZones.NameOf(minigame, CollectionId), MiniGameZones.Of(minigame).Landmark(CollectionId));
        FxZoneVisible(false);
        Object.SetActive(true);
    }

    public void SetBg(Picture plate) => View.ButtonBackground = plate;

    public void FxZoneVisible(bool isVisible) => View.FxIdleZone.SetActive(isVisible);

    public void FxAppearWavePortalVisible(bool isVisible) => View.FxAppearWavePortal.SetActive(isVisible);

    public void Play(string state) => Object.Get<Animator>()!.Play(state, 0);
}

/// <summary>What a zone's presenter needs of its widgets.</summary>
public interface ICollectionZoneView
{
    CCollectionZoneMedalView Medal { get; }

    Picture ButtonBackground { set; }

    /// <summary>A zone without a medal wears a ticket.</summary>
    bool IsUnplayed { set; }

    SceneObject FxIdleZone { get; }

    SceneObject FxAppearWavePortal { get; }

    /// <param name="landmark">The address of its lit picture.</param>
    void SetPlace(int number, string name, string landmark);

    Observable<Unit> OnClickCollectionAsObservable();
}

/// <summary>A zone's lit landmark with its plate and medals, all one button.</summary>
public sealed class CCollectionZoneView : View, ICollectionZoneView, IHoverHandler
{
    private const float HoveredPlateScale = 1.05f;

    [Child("trs_Medals")]
    private CCollectionZoneMedalView m_MedalView = null!;

    [Child("sp_Plate")]
    private Image m_ButtonBackground = null!;

    [Child("trs_Glow")]
    private SceneObject m_FxIdleZone = null!;

    [Child("sp_Wave")]
    private SceneObject m_FxAppearWavePortal = null!;

    private SceneObject sp_HoverGlow = null!;
    private SceneObject trs_Unplayed = null!;
    private Image tex_Landmark = null!;
    private Label txt_Number = null!;
    private Label txt_Name = null!;

    public CCollectionZoneMedalView Medal => m_MedalView;

    public Picture ButtonBackground { set => m_ButtonBackground.Picture = value; }

    public bool IsUnplayed { set => trs_Unplayed.SetActive(value); }

    public SceneObject FxIdleZone => m_FxIdleZone;

    public SceneObject FxAppearWavePortal => m_FxAppearWavePortal;

    public void SetPlace(int number, string name, string landmark)
    {
        (txt_Number.Text, txt_Name.Text) = ($"{number}", name);
        tex_Landmark.Show(landmark);
    }

    public Observable<Unit> OnClickCollectionAsObservable() => Object.Get<Button>()!.Clicked;

    public void OnHover(bool inside)
    {
        sp_HoverGlow.SetActive(inside);
        m_ButtonBackground.Object.LocalScale = new Vector3(inside ? HoveredPlateScale : 1);

        if (inside)
            Sounds.Play("ui.notch");
    }
}

/// <summary>Bronze, silver and gold over their empty sockets. A medal that is added pops in.</summary>
public sealed class CCollectionZoneMedalView : View
{
    [Child("sp_Bronze")]
    private SceneObject m_BronzeMedal = null!;

    [Child("sp_Silver")]
    private SceneObject m_SilverMedal = null!;

    [Child("sp_Gold")]
    private SceneObject m_GoldMedal = null!;

    public void Setup(int reward_status)
    {
        var best = Enum.IsDefined((MedalType)reward_status) ? (MedalType)reward_status : MedalType.None;

        m_BronzeMedal.SetActive(best >= MedalType.Bronze);
        m_SilverMedal.SetActive(best >= MedalType.Silver);
        m_GoldMedal.SetActive(best >= MedalType.Gold);
    }
}
