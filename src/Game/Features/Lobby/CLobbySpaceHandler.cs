using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Lobby;

/// <summary>Moves the view between the places of the ship, and tells when it has arrived. The player cannot tap on the way.</summary>
/// <remarks>A move lasts as long as the state of its name on this object's animator; without one it takes a frame.</remarks>
public sealed class CLobbySpaceHandler : MonoBase
{
    private const string RestState = "LobbyScene_Idle";

    /// <summary>How long the view stays at a place that leads out of the scene, for the change of scene to begin.</summary>
    private const int LingerMilliseconds = 1000;

    private readonly Value<bool> _isAway = new();
    private readonly Subject<Unit> m_OnEnterCampaign = new();
    private readonly Subject<Unit> m_OnEnterCockpit = new();
    private readonly Subject<Unit> m_OnEnterLab = new();

    /// <summary>Whether the view has left its place of rest.</summary>
    public Observable<bool> IsAway => _isAway;

    public Observable<Unit> ObserveEnterCockpit() => m_OnEnterCockpit;

    public Observable<Unit> ObserveEnterCampaign() => m_OnEnterCampaign;

    public Observable<Unit> ObserveEnterLab() => m_OnEnterLab;

    public void EnterCockpit() => Move("LobbyScene_Cockpit", m_OnEnterCockpit).Forget();

    public void EnterCampaign() => Move("LobbyScene_Campaign", m_OnEnterCampaign).Forget();

    public void EnterLab() => Move("LobbyScene_ScanLab", m_OnEnterLab, leavesScene: false).Forget();

    private async Task Move(string state, Subject<Unit> arrival, bool leavesScene = true)
    {
        using var busy = EventSystemScope.Lock();
        var animator = Object.Get<Animator>();

        _isAway.Value = true;
        Sounds.Play("ui.swipe");

        if (animator != null)
            await animator.PlayAsync(state).For(this);
        else
            await this.NextFrame();

        arrival.OnNext(Unit.Default);

        // A download that is declined, or a change that fails, leaves the player in this scene.
        if (leavesScene)
        {
            busy.Dispose();
            await this.Delay(LingerMilliseconds, Clock.Unscaled);
            await CSceneModel.Current.Switching.For(this);
        }

        animator?.Play(RestState);
        _isAway.Value = false;
    }
}
