using Engine.Physics;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>A coin or another find. Its data says what it does, and its name what it sounds like.</summary>
public sealed class RunnerMapItem(RunnerMapItemData data) : RunnerMapElement
{
    /// <summary>A find that a magnet draws is collected at this squared distance from the character's middle.</summary>
    private const float CloseEnough = 4000;

    private const float ChaseFactor = 1.5f;

    /// <summary>The first word that a find's name contains decides.</summary>
    private static readonly (string Word, RunnerDefine.Sound Sound)[] Sounds =
    [
        ("attack", Item_Laser_Attack), ("invincible", Item_Shield_Acquire), ("shield", Item_Shield_Acquire), ("haste", UI_SpeedUp_Popup),
        ("slow", Item_Slow_Acquire), ("magnet", Item_Magnet_Acquire), ("timer", Item_Timer_Acquire), ("coin", UI_Coin_Acquire_Gold),
        ("life", Item_Life_Acquire),
    ];

    private RunnerRig _rig = null!;
    private Action _release = null!;
    private RunnerCharacterController? _target;
    private float _chaseSpeed;
    private bool _isCollected;

    /// <summary>Whether it flies to the character or has been collected. It counts only once.</summary>
    public bool IsTaken => _isCollected || _target != null;

    public override void Place(RunnerElementData entry)
    {
        base.Place(entry);

        // Each coin of a row turns a frame behind its neighbour.
        _rig.Play(AnimationName.Item.Loop, loop: true, from: Math.Abs(entry.position.X) / UnitSize * 0.2f);
    }

    /// <summary>The character's take area has met it.</summary>
    public void OnTriggerEnter(RunnerCharacterController character)
    {
        if (IsTaken)
            return;

        if (character.abilityMagnetic.IsMagnetic)
            Chase(character);
        else
            Collect(character);
    }

    protected override void OnCreated()
    {
        (Object.Layer, Object.Tag) = (Layer.Item, Tag.Item);
        Object.Add(new CircleCollider { IsTrigger = true, Radius = data.Reach });
        (_rig, _release) = (RunnerRig.Create(Name, Object), () => RunnerResourceDepot.Instance.Release(this));
    }

    protected override void OnEnabled()
    {
        (_isCollected, _target) = (false, null);
        _rig.Play(AnimationName.Item.Loop, loop: true);
    }

    protected override void OnUpdate()
    {
        if (_isCollected || _target == null)
            return;

        Object.Position = Object.Position.MoveTowards(_target.Centre, _chaseSpeed * UnitSize * Time.Delta);

        if (Vector3.DistanceSquared(Object.Position, _target.Centre) <= CloseEnough)
            Collect(_target);
    }

    // A find that the magnet reaches while the road stands still must not hang in the air for good.
    private void Chase(RunnerCharacterController target) =>
        (_target, _chaseSpeed) =
            (target, (target.abilitySpeed.isPause ? target.abilitySpeed.CurrentSpeed : target.abilitySpeed.Velocity) * ChaseFactor);

    private void Collect(RunnerCharacterController character)
    {
        _isCollected = true;
        PlaySound();
        character.Accept(data);
        Out();
    }

    private void PlaySound()
    {
        foreach (var (word, sound) in Sounds)
        {
            if (!IsNamed(word))
                continue;

            if (sound == UI_Coin_Acquire_Gold && data.coinValue <= 1)
                RunnerSoundManager.PlayAny(UI_Coin_Acquire_1, UI_Coin_Acquire_3);
            else
                RunnerSoundManager.PlaySound(sound);

            return;
        }
    }

    private void Out()
    {
        var effects = RunnerGameManager.Instance.Effects;

        _rig.Play(AnimationName.Item.Out, loop: false, _release);
        effects.Sparks(Object.Position, count: 3, drift: 0.3f);

        if (data.coinValue > 1)
            effects.Burst(RunnerEffects.Tone.Gold, Object.Position);

        if (!IsNamed("slow") && !IsNamed("attack") && !IsNamed("coin"))
            RunnerSoundManager.PlaySound(Item_Acuqire_Common);
    }
}
