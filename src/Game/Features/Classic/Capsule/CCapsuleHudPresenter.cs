using Kav.Ui.Hud;

namespace Kav.Features.Classic.Capsule;

/// <summary>The top bar of the capsule machine: a way back, whose meaning is left to whoever opened it.</summary>
public sealed class CCapsuleHudPresenter : CComponentPresenter<ICapsuleHudView>
{
    /// <summary>The one that was made last, while it lives.</summary>
    public static CCapsuleHudPresenter? Instance => GameLoop.Current.Find<CCapsuleHudPresenter>() is { IsAlive: true } hud ? hud : null;

    public void Setup() => View.VisibleTitle = false;

    public Observable<Unit> ObserveActionBack() => View.OnClickBackAsObservable();

    public void SetHudTitle(string title) => View.Title = title;

    protected override void OnCreated() => GameLoop.Current.Provide(this);
}

/// <summary>What the capsule HUD's presenter needs of its widgets.</summary>
public interface ICapsuleHudView
{
    string Title { set; }

    bool VisibleTitle { set; }

    Observable<Unit> OnClickBackAsObservable();
}

/// <summary>The widgets of the capsule machine's top bar.</summary>
public sealed class CCapsuleHudView : View, ICapsuleHudView, IBackKeyHud
{
    [Child("btn_Back")]
    private Button m_BackButton = null!;

    [Child("txt_Title")]
    private Label m_Title = null!;

    public string Title { set => m_Title.Text = value; }

    public bool VisibleTitle { set => m_Title.Object.SetActive(value); }

    public Observable<Unit> OnClickBackAsObservable() => m_BackButton.Clicked;

    public void OnEscape() => m_BackButton.Click();
}
