namespace Kav.Ui.Framework;

// Changes run one after the other, and one that fails never leaves the player before a dead screen.
public sealed partial class CSceneModel
{
    private int _requests;

    /// <summary>The scene whose screens are whole; none from the moment a change takes them down.</summary>
    private SceneType? _standing = SceneType.Init;

    private (SceneType Type, (Type?, object?) Param) _entered;

    /// <summary>Completes when all changes asked for so far are over, however they ended. Quitting cancels it.</summary>
    public Task Switching { get; private set; } = Task.CompletedTask;

    // The others have wound themselves down by the time they ask for the next scene.
    private static bool CanBeStayedIn(SceneType? type) => type is SceneType.Lobby or SceneType.Campaign or SceneType.Collection;

    private void Enqueue(SceneType target, Func<CSceneData, Task> change)
    {
        var (before, over, loop) = (Switching, new TaskCompletionSource(), GameLoop.Current);

        Switching = over.Task;
        Run(++_requests).Forget();

        async Task Run(int request)
        {
            try
            {
                using var busy = EventSystemScope.Lock();

                await before;

                // Covers and music wait in game time, and the server can send the player away from a battle that is paused.
                Time.Scale = 1;

                var (exists, hadHud) = (CanEnter(target), Screens.GetMainHud() is { IsShown: true });

                var outcome = await Try(target, change);

                // A later request knows better where the player is to go, and so does a dialog that leads to the title.
                if (outcome == Outcome.Entered || request != _requests || CGameNetwork.Instance.IsEndingSession)
                    return;

                await GoBack(target, hadHud);

                if (outcome == Outcome.Failed)
                    Tell(exists ? "SCENE_CHANGE_FAILED" : "SCENE_MISSING");
            }
            finally
            {
                _isReturningToLogin &= target != SceneType.Login;

                // Whoever waits for the new scene would find neither it nor its screens.
                if (loop.IsQuitting)
                    over.SetCanceled();
                else
                    over.SetResult();
            }
        }
    }

    private async Task<Outcome> Try(SceneType target, Func<CSceneData, Task> change)
    {
        if (!CanEnter(target))
        {
            Log.Warning($"{target}에 해당하는 Scene 정보가 없습니다.");
            return Outcome.Failed;
        }

        try
        {
            await change(m_SceneDatas[target]);
            return Outcome.Entered;
        }
        catch (DeclinedException reason) when (GameLoop.IsRunning)
        {
            Log.Warning($"The change to {target} was declined: {reason.Message}");
            return Outcome.Declined;
        }
        catch (Exception fault) when (GameLoop.IsRunning && !GameLoop.Current.IsQuitting)
        {
            Log.Fault(fault, $"The change to {target}");
            return Outcome.Failed;
        }
    }

    /// <summary>Stays if the old scene still stands; else tries the scene that was left, the lobby and the login, in this order.</summary>
    private async Task GoBack(SceneType failed, bool hadHud)
    {
        var (left, param) = _entered;

        if (_standing == SceneType.Init || CanBeStayedIn(_standing))
        {
            m_Param = param;
            Screens.DropTransition();

            if (hadHud)
                Screens.ShowMainHUD();

            return;
        }

        if (CanBeStayedIn(left) && await Enters(left, data => Switch(data, param)))
            return;

        if (failed is not (SceneType.Lobby or SceneType.Login) && await Enters(SceneType.Lobby, data => Switch(data, default)))
            return;

        if (failed == SceneType.Login || !await Enters(SceneType.Login, ReturnToLogin))
            Screens.DropTransition();

        async Task<bool> Enters(SceneType target, Func<CSceneData, Task> change) => await Try(target, change) == Outcome.Entered;
    }

    private static void Tell(string key) =>
        Screens.DisplaySystemDialogAsync(Words.Of($"{key}_TITLE"), Words.Of($"{key}_DESC"), "COMMON_CONFIRM_TEXT").Forget();

    private enum Outcome
    {
        Entered,

        /// <summary>The scene would not open, and the player knows why.</summary>
        Declined,
        Failed,
    }

    private sealed class DeclinedException(string reason) : InvalidOperationException(reason);
}
