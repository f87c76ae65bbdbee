using Engine.Animation;
using Kav.Features.GrowthGoals;
using Kav.Features.Scanner.Effects;
using Kav.Features.Scanner.Widgets;
using Kav.ScanRules;
using Kav.Sound;

namespace Kav.Features.Scanner;

/// <summary>The scanner's screen: the machine, the portal behind it, and the displays around both.</summary>
public sealed class CScanUIView : View
{
    /// <summary>Percent of the event gauge that make one point.</summary>
    public const int FullGauge = 100;

    private const int CalmMusic = 0;
    private const int MostPointsShown = 999;

    [TemplateMember] private ScanBackgroundData scanBackgroundData = new();

    /// <summary>Seconds without a press after which the portal closes.</summary>
    private float m_BgIdleTime = 5;

    private Label m_MoreRate = null!;
    private SceneObject m_EffectContainer = null!;
    private SceneObject m_BgContainer = null!;
    private Label m_EventCount = null!;
    private Image m_EventGauge = null!;
    private Label m_EventGaugeText = null!;
    private Button btn_Laser = null!;
    private Label txt_Jackpot = null!;
    private SceneObject trs_Rule = null!;
    private float noResponseTime;

    public CScanBettingView BettingView { get; private set; } = null!;

    public CScanSpinButton ButtonController { get; private set; } = null!;

    public Animator MoreRateFrame { get; private set; } = null!;

    public SceneObject BottomUI { get; private set; } = null!;

    public Animator ScannerEvent { get; private set; } = null!;

    public CScannerEventTimerPresenter EventTimer { get; private set; } = null!;

    public VisualizationController VisualizationController { get; private set; } = null!;

    public Animator PortalNew { get; private set; } = null!;

    public Animator PortalBgEffect { get; private set; } = null!;

    public Sequence JackpotAppear { get; private set; } = null!;

    /// <summary>The way to the event's board.</summary>
    public Observable<Unit> OnClickLaserAsObservable() => btn_Laser.Clicked;

    public bool IsPortalOpen => PortalNew.Object.ActiveSelf && !PortalNew.IsPlaying("out");

    /// <summary>While it is set, the time until the portal closes runs.</summary>
    public bool NoResponse
    {
        get;
        set => (noResponseTime, field) = (field ? noResponseTime : 0, value);
    }

    public int MoreRate
    {
        set => m_MoreRate.SetNumber(value);
    }

    public int EventCount
    {
        get;
        set => m_EventCount.SetNumber(Math.Min(field = value, MostPointsShown));
    }

    /// <summary>What the event's gauge shows, in percent.</summary>
    public int EventGauge
    {
        get;
        set => (field, m_EventGauge.Amount, m_EventGaugeText.Text) = (value, (float)value / FullGauge, $"{value}%");
    }

    public void SetBackground() => ScanTemplates.Make<Image>("ScanBackground", m_BgContainer)
        .Show(scanBackgroundData.GetBackground(CUserInfo.Instance.CurrentScannerIdx));

    public void InitPortalEffect()
    {
        var manager = CScanModel.Current.ScanManager;

        ScanTemplates.Make("UI_Bg_Deco", m_EffectContainer);
        PortalNew = Hidden<Animator>("Portal_new");
        PortalBgEffect = Hidden<Animator>("FX_Portal_BG");
        JackpotAppear = Hidden<Sequence>("UI_Jackpot_Appear");
        manager.portalAction = PortalNew.Object.Get<CScanPortalAction>()!;
        manager.portalBigHitAction = ScanTemplates.Make<CScanPortalBigHitAction>("PortalBigHitEffect", m_EffectContainer);

        T Hidden<T>(string name) where T : class => ScanTemplates.Make(name, m_EffectContainer, active: false).Get<T>()!;
    }

    public void OpenPortal()
    {
        PortalNew.Object.SetActive(true);
        PortalNew.Play("in", 0);
        trs_Rule.SetActive(false);
    }

    /// <summary>The music calms down with it.</summary>
    public void ClosePortal()
    {
        SoundManager.Instance.PlayMusic(CalmMusic);
        PortalBgEffect.Object.SetActive(false);
        PortalNew.Play("out");
        trs_Rule.SetActive(true);
    }

    protected override void OnCreated() => txt_Jackpot.SetAmount(
        Tables.ScanPaytableTable12.Values.FirstOrDefault(row => row.icon_id == CScanConstans.ICON_JACKPOT_ID)?.payout ?? 0);

    protected override void OnFixedStep()
    {
        if (!NoResponse || (noResponseTime += Time.FixedSeconds) <= m_BgIdleTime || !PortalNew.Object.ActiveSelf)
            return;

        ClosePortal();
        NoResponse = false;
    }
}

/// <summary>The sky behind each scanner.</summary>
public sealed class ScanBackgroundData
{
    public ScanBackground[] scanBgList = [];

    /// <summary>The address of a picture. A scanner without one of its own gets the first.</summary>
    public string GetBackground(int scanId) => (Array.Find(scanBgList, entry => entry.scanId == scanId) ?? scanBgList[0]).background;
}

/// <summary>One scanner and the address of its sky.</summary>
public sealed class ScanBackground
{
    public int scanId;
    public string background = "";
}
