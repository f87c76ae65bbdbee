using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Classic.Capsule;

/// <summary>The searches of the capsule machine. The value is the number of personas that one finds.</summary>
public enum CapsuleGachaType
{
    NONE = 0,
    ONE = 1,
    TEN = 10,
}

/// <summary>What the capsule machine's presenter needs of its widgets.</summary>
public interface ICapsuleMainView
{
    long HonldingSouls { set; }

    int SearchOnePerSouls { set; }

    int SearchTenPerSouls { set; }

    int GachaPersonaCount { set; }

    bool EnabledSearchOne { set; }

    bool EnabledSearchTen { set; }

    bool EnabledDrag { set; }

    bool ActiveConsoleUI { set; }

    bool ActiveHideUIForResult { set; }

    CapsuleGachaType GachaType { set; }

    Observable<CapsuleGachaType> OnChangeGachaTypeAsObservable();

    /// <summary>Fires when the handle reaches the end of its track, once for each <see cref="InitDragUI"/>.</summary>
    Observable<Unit> OnTriggerGachaAsObservable();

    Observable<Unit> ObserveHit();

    /// <summary>Puts the handle back at rest, ready to be pulled.</summary>
    void InitDragUI();

    void PlayIdleAnimation();

    void PlayGachaAnimation();
}

/// <summary>Hears the moment in the capsule's animation at which it bursts open.</summary>
public sealed class CCapsuleEffectReceiver : MonoBase
{
    private readonly Subject<Unit> m_OnHitEvent = new();

    public Observable<Unit> ObserveHit() => m_OnHitEvent;

    [TemplateMember]
    public void OnHitEvent() => m_OnHitEvent.OnNext(Unit.Default);

    /// <summary>Plays the sounds of the animation's other moments.</summary>
    [TemplateMember]
    public void PlaySound(string sound) => Sounds.Play(sound);
}

/// <summary>The capsule machine with its console: the souls held, two searches, and a handle that slides along a track.</summary>
public sealed class CCapsuleMainView : CBelowHudPanelView, ICapsuleMainView
{
    /// <summary>The length of the handle's track, in canvas units.</summary>
    public float m_DragDistance;

    public SceneObject[] m_HideUIForGacha = [];

    private readonly Subject<Unit> m_OnTriggerGacha = new();
    private bool _isArmed;
    private bool _isHeld;

    [Child("txt_Souls")]
    private Label m_HoldingSoulsText = null!;

    [Child("txt_PriceOfOne")]
    private Label m_SearchOnePerSoulsText = null!;

    [Child("txt_PriceOfTen")]
    private Label m_SearchTenPerSoulsText = null!;

    [Child("tgg_Searches")]
    private ToggleGroup m_GachaToggleGroup = null!;

    [Child("tgl_Search")]
    private Dictionary<CapsuleGachaType, Toggle> m_GachaTypeToggles = null!;

    [Child("trs_TooDear")]
    private Dictionary<CapsuleGachaType, SceneObject> m_GachaTypeDisabledUIs = null!;

    [Child("trs_Console")]
    private SceneObject m_ConsoleUI = null!;

    [Child("txt_Count")]
    private Label m_GachaPersonaCountText = null!;

    [Child("touch_Handle")]
    private TouchArea m_DragUI = null!;

    [Child("trs_LeverOff")]
    private SceneObject m_DragDropDisabledUI = null!;

    [Child("trs_Machine")]
    private CCapsuleEffectReceiver m_EffectReceiver = null!;

    public long HonldingSouls { set => m_HoldingSoulsText.SetAmount(value); }

    public int SearchOnePerSouls { set => m_SearchOnePerSoulsText.Text = $"x{value}"; }

    public int SearchTenPerSouls { set => m_SearchTenPerSoulsText.Text = $"x{value}"; }

    public int GachaPersonaCount { set => m_GachaPersonaCountText.Text = $"x{value}"; }

    public bool EnabledSearchOne
    {
        set
        {
            Enable(CapsuleGachaType.ONE, value);
            m_GachaToggleGroup.AllowsNone = !value;
        }
    }

    public bool EnabledSearchTen { set => Enable(CapsuleGachaType.TEN, value); }

    public bool EnabledDrag { set => m_DragDropDisabledUI.SetActive(!value); }

    public bool ActiveConsoleUI { set => m_ConsoleUI.SetActive(value); }

    public bool ActiveHideUIForResult { set => Array.ForEach(m_HideUIForGacha, part => part.SetActive(value)); }

    public CapsuleGachaType GachaType
    {
        set
        {
            m_GachaTypeToggles.Values.ForAll(toggle => toggle.IsOn = false);
            m_GachaTypeToggles.GetValueOrDefault(value)?.IsOn = true;
        }
    }

    private Animator m_CapsuleHitEff => m_EffectReceiver.Object.Get<Animator>()!;

    /// <summary>Where on the canvas the handle rests.</summary>
    private float m_DragBasisX => m_DragUI.Object.Parent!.Get<UiRect>()!.CanvasBounds.Centre.X;

    public Observable<CapsuleGachaType> OnChangeGachaTypeAsObservable() =>
        m_GachaTypeToggles.Select(search => search.Value.Changed.Where(isOn => isOn).Select(_ => search.Key)).Merge();

    public Observable<Unit> OnTriggerGachaAsObservable() => m_OnTriggerGacha;

    public Observable<Unit> ObserveHit() => m_EffectReceiver.ObserveHit();

    public void InitDragUI() => (m_DragUI.Rect.AnchoredPosition, _isArmed, _isHeld) = (Vector2.Zero, true, false);

    public void PlayIdleAnimation() => m_CapsuleHitEff.Play("Idle");

    public void PlayGachaAnimation() => m_CapsuleHitEff.Play("Hit", 0);

    protected override void OnCreated()
    {
        m_DragUI.Pressed.Subscribe(_ => _isHeld = _isArmed).AddTo(this);
        m_DragUI.Released.Where(_ => _isHeld).Subscribe(_ => InitDragUI()).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (!_isHeld)
            return;

        var way = Math.Clamp(InputState.Current.Pointer.X - m_DragBasisX, 0, m_DragDistance);
        m_DragUI.Rect.AnchoredPosition = new Vector2(way, 0);

        if (way < m_DragDistance)
            return;

        _isArmed = _isHeld = false;
        m_OnTriggerGacha.OnNext(Unit.Default);
    }

    private void Enable(CapsuleGachaType search, bool isEnabled)
    {
        m_GachaTypeToggles[search].Interactable = isEnabled;
        m_GachaTypeDisabledUIs[search].SetActive(!isEnabled);
    }
}
