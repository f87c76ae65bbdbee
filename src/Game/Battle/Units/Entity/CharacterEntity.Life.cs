using Kav.Battle.Rules;

namespace Kav.Battle.Units;

public sealed partial class CharacterEntity
{
    private const string DiedTwice = "Ignore this message / SetDeath called twice";
    private const float AllyLiesFor = 2.8f;
    private const float DeathDissolveSeconds = 1;

    private Subject<CharacterEntity> deathSubj = new();
    private Subject<CharacterEntity> disposedSubj = new();
    private float? _untilGone;

    public enum DeathState
    {
        NotDead,

        /// <summary>Dead, but still flying: it falls when the knockback ends.</summary>
        KnockbackDeath,
        Death,
    }

    public DeathState deathChk { get; private set; }

    /// <summary>Whether it has health left. Whether the object still exists is told by <c>!= null</c>.</summary>
    public new bool IsAlive => CurrentHP > 0;

    public Observable<CharacterEntity> OnDeathObservable => deathSubj;

    public Observable<CharacterEntity> OnDisposedObservable => disposedSubj;

    public void SetToDeathIfEntityHPBecomeZero()
    {
        if (IsAlive || deathChk != DeathState.NotDead)
            return;

        CurrentHP = 0;

        if (statContainer.IsFactorActive(FunctionFactorType.effect_knockback))
            SetKnockbackDeath();
        else
            SetDeath(isFromKnockbackDeath: false);
    }

    public void SetKnockbackDeath()
    {
        if (deathChk != DeathState.NotDead)
        {
            Log.Warning(DiedTwice);
            return;
        }

        deathChk = DeathState.KnockbackDeath;
        isKnockbackDeath = true;
        LeaveTheFight();
    }

    public void SetDeath(bool isFromKnockbackDeath)
    {
        if (deathChk == DeathState.Death)
        {
            Log.Warning(DiedTwice);
            return;
        }

        deathChk = DeathState.Death;
        SetAIBool(UnitParameters.Death, true);
        SetAIBool(UnitParameters.FirstDeathClip, true);

        if (!isFromKnockbackDeath)
            LeaveTheFight();
    }

    public void OnDeathStartedVisual()
    {
        if (side == SideType.Ally)
            _untilGone = AllyLiesFor + DeathDissolveSeconds;
    }

    public void OnDeathEndedVisual()
    {
        if (side != SideType.Ally && Row.Dying_Time > 0)
            _untilGone = Row.Dying_Time + DeathDissolveSeconds;
    }

    public void OnEntityDisposed()
    {
        _untilGone = null;
        ClearAllEffects();
        OnDeathWarlike();
        RemoveStrategy();
        HideSkillIndicator();
        HideHPBar();
        RemoveBottomIndicator();

        // An animator that a comic has switched off would still be dead when the pool hands it out again.
        animator.Enabled = true;
        Announce(disposedSubj);
    }

    private void ResetLife()
    {
        deathChk = DeathState.NotDead;
        _untilGone = null;
        deathSubj = new Subject<CharacterEntity>();
        disposedSubj = new Subject<CharacterEntity>();
    }

    private void LeaveTheFight()
    {
        col.Enabled = false;
        CancelPersonaRegistryIfExists();
        OnDeathEffect();
        Battle.RemoveRegisteredPersonaSkillData(uid);
        RemoveStrategy();
        OnDeathWarlike();
        HideHPBar();
        Announce(deathSubj);
    }

    private void Announce(Subject<CharacterEntity> once)
    {
        once.OnNext(this);
        once.OnCompleted();
    }

    private void ProcessDeathDissolve()
    {
        if ((_untilGone -= Time.StepSeconds) is not (<= DeathDissolveSeconds and var left))
            return;

        if (left <= 0 || didDissolve)
            Battle.DisposeEntity(this);
        else
            SetDissolve(left / DeathDissolveSeconds);
    }
}
