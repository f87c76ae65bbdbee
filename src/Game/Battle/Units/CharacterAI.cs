using Engine.Animation;
using Engine.Assets;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.States;

namespace Kav.Battle.Units;

/// <summary>Gives a model the mind that all of its kind share, and keeps that mind told how the battle stands.</summary>
public sealed partial class CharacterAI : Component
{
    private BattleManager? bm;
    private IDisposable? _following;

    public Animator animator { get; private set; } = null!;

    /// <summary>The unit that it thinks for; none for a persona.</summary>
    public CharacterEntity? Entity { get; private set; }

    /// <summary>Whether it walks on towards <see cref="destPos"/> while it sees nobody to fight.</summary>
    public bool hasDestinationToGo { get; private set; }

    public Vector3 destPos { get; private set; }

    public bool Param_SpawnAdventureHero
    {
        get => animator.GetBool(UnitParameters.SpawnAdventureHero);
        set => animator.SetBool(UnitParameters.SpawnAdventureHero, value);
    }

    public bool Param_SpawnDefaultHero
    {
        get => animator.GetBool(UnitParameters.SpawnDefaultHero);
        set => animator.SetBool(UnitParameters.SpawnDefaultHero, value);
    }

    public bool Param_SpawnMob
    {
        get => animator.GetBool(UnitParameters.SpawnMob);
        set => animator.SetBool(UnitParameters.SpawnMob, value);
    }

    public bool Param_DoneAdventureSpawn
    {
        get => animator.GetBool(UnitParameters.DoneAdventureSpawn);
        set => animator.SetBool(UnitParameters.DoneAdventureSpawn, value);
    }

    public void InitRuntimeAI(CharacterEntity entity, Animator animator, string controllerName)
    {
        Entity = entity;
        InitAIWithControllerName(animator, controllerName);
    }

    /// <summary>Prepares a model that is only looked at: it idles, and thinks of nothing.</summary>
    public void InitAI(Animator animator) => InitAIWithControllerName(animator, "ToolController");

    public void InitAIWithControllerName(Animator animator, string controllerName)
    {
        this.animator = animator;
        animator.Controller = AssetStore.Current.Load<UnitController>(UnitController.AddressOf(controllerName)).Controller;
    }

    /// <summary>Has a skill's state play the right clip, for as long as the skill takes.</summary>
    public void Teach(SkillMove move)
    {
        var state = animator.Controller!.Find(move.State)
            ?? throw new InvalidDataException($"The controller {animator.Controller.Name} has no state {move.State} for {Name}.");

        animator.Override(state.Motion.Name, new Motion(move.Clip, move.Seconds));
    }

    public void SetDestination(Vector3 destination) => (destPos, hasDestinationToGo) = (destination, true);

    public void ClearDestination() => hasDestinationToGo = false;

    public void ResetAnimatorParameterUpdator()
    {
        if (bm != BattleManager.Instance)
        {
            bm = BattleManager.Instance;
            _following?.Dispose();
            _following = bm.StateObservable.Subscribe(OnGameStateChange);
        }

        OnGameStateChange(bm.State);
    }

    public void OnGameStateChange(BattleManager.GameState state)
    {
        // A model in the pool has forgotten all its flags, and must come back without any.
        if (state == BattleManager.GameState.NotStarted || !Object.ActiveInHierarchy)
            return;

        var isOver = state != BattleManager.GameState.Playing;
        var hasWon = (state == BattleManager.GameState.Win) == (Entity!.side == SideType.Ally);

        animator.SetBool(UnitParameters.Playing, !isOver);
        animator.SetBool(UnitParameters.Won, isOver && hasWon);
        animator.SetBool(UnitParameters.Lost, isOver && !hasWon);
    }

    protected override void OnDestroyed() => _following?.Dispose();
}
