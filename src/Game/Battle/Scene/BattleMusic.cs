using Kav.Battle.Rules;
using Kav.Sound;
using Kav.Ui.Battle;

namespace Kav.Battle.Scene;

/// <summary>Lets the music grow with the fight: one layer to walk in, two from the first blow, three for a ready skill or a boss.</summary>
public sealed class BattleMusic(BattleManager battle) : Component
{
    public const int Calm = 0;
    public const int Lively = 1;
    public const int Full = 2;

    /// <summary>A skill that is used at once must not make the tune come and go.</summary>
    private const float FullSeconds = 8;

    private int _playing = Calm;
    private float _fullLeft;

    protected override void OnCreated() => battle.BossEntering.Subscribe(_ => HoldFull(float.PositiveInfinity)).AddTo(this);

    protected override void OnStep()
    {
        // The pause has music of its own, and so has the end.
        if (battle.State != BattleManager.GameState.Playing || Time.BattlePause.IsPaused)
            return;

        _fullLeft -= Time.StepSeconds;

        if (_playing == Calm && !battle.EntityList.Exists(static unit => unit.side == SideType.Enemy && unit.CurrentHP < unit.MaxHP))
            return;

        if (battle.HeroList.Exists(static hero => HeroCard.IsReady(hero)))
            HoldFull(FullSeconds);
        else if (_fullLeft <= 0)
            Play(Lively);
    }

    private void HoldFull(float seconds)
    {
        _fullLeft = Math.Max(_fullLeft, seconds);
        Play(Full);
    }

    private void Play(int layers)
    {
        if (layers != _playing)
            SoundManager.Instance.PlayMusic(_playing = layers);
    }
}
