using Engine.Animation;
using Engine.Hosting;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>What the pages of heroes and personas both show.</summary>
public interface ILabDetailPanelView<TMenu>
{
    /// <summary>The tab whose content is shown. Setting it closes the windows, and is not announced.</summary>
    TMenu DetailMenu { get; set; }

    bool OpenDetailStatWindow { get; set; }

    /// <summary>Whether the arrows lead to anybody else.</summary>
    bool HasOthers { set; }

    CLabDetailsInfoPopupPresenter GetDetailStatWindow { get; }

    PriceTag LevelPrice { get; }

    Observable<TMenu> OnClickDetailMenuAsObservable();

    Observable<Unit> OnClickNextAsObservable();

    Observable<Unit> OnClickPrevAsObservable();

    /// <summary>Figure, name, level, power, stats and skills.</summary>
    void Show(LabActor actor);

    void PlayLevelUp();

    void Cheer();
}

/// <summary>An actor on show beside a sheet of tabs. Of the stat window and the page's own gear window, at most one is open.</summary>
public abstract class LabDetailPanelView<TMenu> : CBelowHudPanelView, ILabDetailPanelView<TMenu>, IStoryKeys
    where TMenu : struct, Enum
{
    [Child("tgl_Menu")]
    private Dictionary<TMenu, Toggle> m_DetailMenuToggles = null!;

    [Child("trs_Content")]
    private Dictionary<TMenu, SceneObject> _contents = null!;

    [Child("btn_Next")]
    private Button m_NextButton = null!;

    [Child("btn_Prev")]
    private Button m_PrevButton = null!;

    [Child("btn_Veil")]
    private Button m_BgUI = null!;

    [Child("txt_LevelNumber")]
    private Label m_LevelText = null!;

    [Child("txt_MaxLevel")]
    private Label m_MaxLevelText = null!;

    [Child("tgl_Detail")]
    private Toggle m_DetailStatButton = null!;

    [Child("trs_StatWindow")]
    private CLabDetailsInfoPopupPresenter m_DetailStatWindow = null!;

    [Child("trs_StatWindow/btn_Close")]
    private Button m_DetailStatCloseButton = null!;

    [Child("trs_Front")]
    private SceneObject m_DetailStatHideUI = null!;

    [Child("grp_Basic")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _stats = null!;

    [Child("grp_Next")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _nextStats = null!;

    private DetailedStats? _shownStats;
    private ActorShowcase trs_Showcase = null!;
    private ActorFacts trs_Facts = null!;
    private SkillPair trs_Skills = null!;
    private PriceTag trs_LevelPrice = null!;
    private Image sp_LevelGauge = null!;
    private SceneObject trs_NextLevel = null!;
    private SceneObject trs_GearWindow = null!;

    public virtual TMenu DetailMenu
    {
        get => m_DetailMenuToggles.Chosen();
        set
        {
            m_DetailMenuToggles.Choose(value);
            _contents.ForAll(content => content.Value.SetActive(content.Key.Equals(value)));
            CloseSubWindow();
        }
    }

    public bool OpenDetailStatWindow { get => m_DetailStatWindow.Object.ActiveSelf; set => ShowWindows(value, !value && IsGearWindowOpen); }

    public bool HasOthers { set => m_NextButton.Interactable = m_PrevButton.Interactable = value; }

    public CLabDetailsInfoPopupPresenter GetDetailStatWindow => m_DetailStatWindow;

    public PriceTag LevelPrice => trs_LevelPrice;

    protected bool IsGearWindowOpen { get => trs_GearWindow.ActiveSelf; set => ShowWindows(!value && OpenDetailStatWindow, value); }

    public Observable<TMenu> OnClickDetailMenuAsObservable() => m_DetailMenuToggles.Choices();

    public Observable<Unit> OnClickNextAsObservable() => m_NextButton.Clicked;

    public Observable<Unit> OnClickPrevAsObservable() => m_PrevButton.Clicked;

    public void Show(LabActor actor)
    {
        var hasNextLevel = actor.Level < actor.MaxLevel;
        var (now, next) = (actor.Stats(), actor.Stats(hasNextLevel ? 1 : 0));

        trs_Showcase.Show(actor);
        trs_Facts.Show(actor);
        trs_Skills.Show(actor);
        (m_LevelText.Text, m_MaxLevelText.Text) = ($"{actor.Level}", $"/{actor.MaxLevel}");
        sp_LevelGauge.Amount = (float)actor.Level / actor.MaxLevel;

        _stats.ShowExactly(category => now[category]);
        _nextStats.ShowExactly(category => next[category]);
        _nextStats.Compare(now, next, StatChange.IfAny);
        trs_NextLevel.SetActive(hasNextLevel);

        _shownStats = new DetailedStats(actor);
        ShowMultipliers();
    }

    public void PlayLevelUp()
    {
        CLabUtils.PlayEffect(Object.Get<Animator>()!, "LevelUp");
        Cheer();
    }

    public void Cheer() => trs_Showcase.Cheer();

    public void CloseSubWindow() => ShowWindows(stats: false, gear: false);

    // The back key closes the window, and not the page.
    bool IStoryKeys.TryUse(Key key)
    {
        if (key != Key.Escape || Sight.OpenPoint(m_BgUI.Object) is null)
            return false;

        CloseSubWindow();
        return true;
    }

    protected override void OnCreated()
    {
        m_DetailStatButton.Changed.Subscribe(isOn => OpenDetailStatWindow = isOn).AddTo(this);
        m_BgUI.Action = m_DetailStatCloseButton.Action = CloseSubWindow;
    }

    protected virtual void ShowWindows(bool stats, bool gear)
    {
        m_DetailStatButton.SetSilently(stats);
        m_DetailStatWindow.SetActive(stats);
        trs_GearWindow.SetActive(gear);
        m_BgUI.SetActive(stats || gear);
        m_DetailStatHideUI.SetActive(!stats && !gear);
        ShowMultipliers();
    }

    private void ShowMultipliers() =>
        _stats.ForAll(row => row.Value.Change = OpenDetailStatWindow ? _shownStats?.MultiplierText(row.Key) ?? "" : "");
}
