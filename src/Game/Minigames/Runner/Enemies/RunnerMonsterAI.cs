using Engine.Physics;
using Kav.Minigames.Behaviour;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>The chaser of the escape mode. It comes a third of the way closer with each life that the character loses.</summary>
public sealed partial class RunnerMonsterAI : RunnerListener<RunnerMonsterAI>, RunnerIObserver
{
    /// <summary>The seconds of its own running by which it is set back before the start.</summary>
    private const float HeadStart = 15;

    /// <summary>Boxed once, since every coin writes it to the blackboard.</summary>
    private static readonly object Yes = true;

    private RunnerMonsterData data = null!;
    private RunnerRig skeletonAnimation = null!;
    private Node ai = null!;
    private bool isUpdate;

    public BoxCollider collider { get; private set; } = null!;

    /// <summary>The world x of its home.</summary>
    public float startPos { get; private set; }

    /// <summary>The world x at which the character runs.</summary>
    public float targetPos { get; private set; }

    public int targetLifeAmount { get; private set; }

    public int phaseIndex { get; private set; }

    public float velocity => data.runSpeed * data.phaseRunSpeedMultiple[phaseIndex];

    public float phasePos => (targetPos - startPos) / 3 * (phaseIndex + 1);

    public float X
    {
        get => Object.Position.X;
        set => Object.Position = Object.Position with { X = value };
    }

    protected override (E_Event, Action)[] Handlers =>
        [(E_Event.Ready, Ready), (E_Event.Start, StartChase), (E_Event.Win, PlayerWin), (E_Event.Lose, PlayerLose)];

    public void SetStartPosition(Vector3 pos) => (startPos, Object.Position) = (pos.X, pos);

    public void Phase() => phaseIndex++;

    public void SetAnimation(string name, bool loop) => skeletonAnimation.Play(name, loop);

    public string GetCurrentAnimationName() => skeletonAnimation.Current;

    /// <summary>Keeps a clip looping while there is road below it, and leaps where there is none.</summary>
    public void Move(string onGround) =>
        skeletonAnimation.Keep(RunnerGround.Below(Object.Position) is not null || X < -ScreenEdge ? onGround : AnimationName.Monster.Fly);

    public void Notify(RunnerIObservable observable)
    {
        if (observable is not RunnerCharacterController character)
            return;

        (targetPos, targetLifeAmount) = (character.startPoint.X, character.abilityLife.lifeAmount);

        if (isUpdate)
            ai.SetData(Blackboard.IsChase, Yes);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (data, Object.Layer) = (RunnerGameManager.Instance.Setup.Hound, Layer.Enemy);
        collider = data.Box.Fit(Object.Add(new BoxCollider { IsTrigger = true }));
        skeletonAnimation = RunnerRig.Create("Hound", Object);
        Object.Add(new RunnerCharacterShadow(size: 3.2f));
        ai = new Selector(new RunnerMonsterAIActionChase(this), new RunnerMonsterAIActionRun(this));
    }

    protected override void OnUpdate()
    {
        if (isUpdate)
            ai.Evaluate();
    }

    private void Ready()
    {
        SetAnimation(AnimationName.Monster.Run1, loop: true);
        X -= velocity * HeadStart * UnitSize;
        this.Tween(X, startPos, RunnerUIManager.IntroSeconds(E_Mode.Escape), Clock.Scaled, x => X = x, Ease.Linear);
    }

    private void StartChase() => isUpdate = true;

    private void PlayerWin()
    {
        isUpdate = false;
        Move(AnimationName.Monster.Idle);
    }

    private void PlayerLose()
    {
        isUpdate = false;
        skeletonAnimation.Play(AnimationName.Monster.Attack, loop: false, RunOff);
        Roar().Forget();
    }

    private async Task Roar()
    {
        await this.Delay(900, Clock.Scaled);
        RunnerSoundManager.PlaySound(Bird_Roar);
    }

    private void RunOff()
    {
        this.KillTweens();
        this.Tween(X, ScreenEdge + Canvas.Core.Width / 5, 3, Clock.Scaled, Step, Ease.Linear);

        void Step(float x)
        {
            X = x;
            Move(AnimationName.Monster.Run1);
        }
    }
}
