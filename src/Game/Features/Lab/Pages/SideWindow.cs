using Engine.Animation;

namespace Kav.Features.Lab;

/// <summary>A read-only panel beside what it explains, which slides away before it goes.</summary>
public abstract class SideWindow : UiBase
{
    private Button btn_Close = null!;

    private Animator m_PanelAnimator => Object.Get<Animator>()!;

    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        base.OnShow(duration, finished, data);
        m_PanelAnimator.Play("appear", 0);
    }

    public override bool IsWindow => true;

    public override void OnEscape() => btn_Close.Click();

    /// <summary>Slides away while it fades. Opened again meanwhile, it stays.</summary>
    public void Leave()
    {
        if (!IsShown)
            return;

        m_PanelAnimator.Play("disappear", 0);
        UiManager.Instance.DestroyPanel(Name);
    }

    /// <summary>Gives the screen behind back what it had hidden.</summary>
    protected abstract void HandBack();

    protected override void OnCreated()
    {
        base.OnCreated();

        btn_Close.Action = () =>
        {
            HandBack();
            Leave();
        };
    }
}
