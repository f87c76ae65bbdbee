using Engine.Animation;

namespace Kav.Ui.Framework;

/// <summary>Whether a cover comes or goes.</summary>
public enum TransitionEffectType
{
    None,
    Load,
    Unload,
}

public interface ITransitionView
{
    Animator? EffectAnimator { get; }
}

/// <summary>An animated cover. Its animator's "EffectType" is 1 while it comes and 2 while it goes.</summary>
public sealed class CTransitionView : View, ITransitionView
{
    public Animator? EffectAnimator => Object.Get<Animator>();
}

/// <summary>Plays a cover in and out when the transitions of its type say so.</summary>
public sealed class CTransitionPresenter : Presenter<ITransitionView>
{
    private const float UnloadSeconds = 1;

    public void Setup(TransitionType type)
    {
        var changes = UITransitionManager.Instance.OnChangeAsObservable;
        var effects = changes.Where(change => change.Type == type).Select(change => change.Effect);

        effects.Where(effect => effect == TransitionEffectType.Load).Subscribe(_ => Load()).AddTo(this);
        effects.Where(effect => effect == TransitionEffectType.Unload).Subscribe(_ => Unload().Forget()).AddTo(this);
    }

    public void Load()
    {
        Object.SetActive(true);
        View.EffectAnimator?.SetInteger("EffectType", (int)TransitionEffectType.Load);
    }

    public async Task Unload()
    {
        View.EffectAnimator?.SetInteger("EffectType", (int)TransitionEffectType.Unload);
        await this.DelaySeconds(UnloadSeconds, Clock.Scaled);
        Object.SetActive(false);
    }
}
