namespace Kav.Minigames.Runner;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class RunnerMonsterAI
{
    public void SetTargetPosition(Vector3 pos) => targetPos = pos.X;
}
