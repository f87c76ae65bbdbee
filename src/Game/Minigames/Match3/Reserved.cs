using Engine.Animation;

namespace Kav.Minigames.Match3;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AnimationEventManager
{
    public static void OpneMenu(SceneObject menu) => menu.SetActive(!menu.ActiveSelf);

    public static void PlayTutorial() => Game.gameStatus = GameState.Playing;

    public void WaitForGiveUp()
    {
        if (Name == "PreFailed" && Game.gameStatus != GameState.Playing)
            Object.Get<Animator>()?.Speed = 0;
    }
}

public sealed partial class LevelManager
{
    public void MenuPlayEvent() => OnMenuPlay?.Invoke();
}
