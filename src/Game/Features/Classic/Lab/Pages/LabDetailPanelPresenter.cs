using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Classic.Lab;

/// <summary>What the pages of heroes and personas both do: step through a list, switch tabs and buy levels.</summary>
public abstract class LabDetailPanelPresenter<TView, TMenu> : CBelowHudPanelPresenter<TView>
    where TView : class, ILabDetailPanelView<TMenu>
{
    private ActorRing _ring = null!;

    /// <summary>Whom the page shows.</summary>
    public LabActor Actor { get; private set; } = null!;

    protected static CUserInfo User => CUserInfo.Instance;

    /// <summary>The tab with which every actor is first shown.</summary>
    protected abstract TMenu InfoMenu { get; }

    /// <summary>The key of what is said when the next level costs too much.</summary>
    protected abstract string LevelupRefusal { get; }

    public void OnLoadRightContent(TMenu type) => View.DetailMenu = type;

    public void InitializeDetailManuTab() => OnLoadRightContent(InfoMenu);

    public virtual void UpdateData()
    {
        UpdateDataInfo();
        UpdateDataLevelup();
        UpdateDataGear();
        this.ShowIds($"{Actor.Row?.actor_id}");
    }

    public void UpdateDataInfo()
    {
        UpdateDetailStatWindow();
        View.Show(Actor);
    }

    public void UpdateDetailStatWindow()
    {
        View.GetDetailStatWindow.Config = new CLabDetailsInfoPopupConfig { Target = Actor.Kind, ActorIdx = Actor.Idx };
        View.GetDetailStatWindow.Setup();
    }

    /// <summary>Shows again which of the page's prices the player can pay.</summary>
    public virtual void UpdateDataLevelup() => View.LevelPrice.Show(Actor.LevelPrice);

    public abstract void UpdateDataGear();

    /// <summary>Sends the level-up. Null if it was refused or lost.</summary>
    protected abstract Task<LevelUpResponse?> SendLevelup();

    /// <summary>Shows an actor, and lets the arrows step through a list from there. Ends all earlier subscriptions.</summary>
    protected void Browse(ACTOR_TYPE kind, long first, IEnumerable<long> indexes)
    {
        ClearDisposable();
        _ring = new ActorRing(indexes, first);
        View.HasOthers = _ring.Count > 1;
        Show(LabActor.Find(kind, first) ?? throw new ArgumentException($"The player has no {kind} {first}.", nameof(first)));

        View.OnClickDetailMenuAsObservable().Subscribe(OnLoadRightContent).AddTo(this);
        View.OnClickNextAsObservable().Subscribe(_ => Step(1)).AddTo(this);
        View.OnClickPrevAsObservable().Subscribe(_ => Step(-1)).AddTo(this);
        View.LevelPrice.Buy.Action = () => LevelUp().Forget();
        View.LevelPrice.Short.Action = () => CSystemMessagePopupPresenter.Open(LevelupRefusal);
        Price.ObserveStores().Subscribe(_ => UpdateDataLevelup()).AddTo(this);
    }

    private void Step(int direction)
    {
        Sounds.Play("ui.swipe");
        CLabUtils.InitAnimation().Forget();
        Show(LabActor.Find(Actor.Kind, _ring.Step(direction)) ?? Actor);
    }

    private void Show(LabActor actor)
    {
        Actor = actor;
        InitializeDetailManuTab();
        UpdateData();
    }

    private async Task LevelUp()
    {
        var isRankUp = Actor.IsBeforeRankUp;

        if (await SendLevelup() is null)
            return;

        Sounds.Play(isRankUp ? "grow.rank" : "grow.level");
        View.PlayLevelUp();
    }
}
