namespace Kav.Ui.Hud;

/// <summary>The icon that flies to a resource counter.</summary>
public sealed class CUserResourceRewardPresenter : Presenter
{
    public void Setup(CRewardPlusEffectData data)
    {
        data.Subscribe(_ => data.IsEffectComplete = true).AddTo(this);
        data.OnDisposeAsObservable().Subscribe(_ => Object.Destroy()).AddTo(this);
    }
}
