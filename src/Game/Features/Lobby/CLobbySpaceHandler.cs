using Engine.Animation;

namespace Kav.Features.Lobby;

/// <summary>Moves the view between the places of the ship, and tells when it has arrived. The player cannot tap on the way.</summary>
/// <remarks>A move lasts as long as the state of its name on this object's animator; without one it takes a frame.</remarks>
public sealed class CLobbySpaceHandler : MonoBase
{
    private readonly Subject<Unit> m_OnEnterCampaign = new();
    private readonly Subject<Unit> m_OnEnterCockpit = new();
    private readonly Subject<Unit> m_OnEnterLab = new();

    public Observable<Unit> ObserveEnterCockpit() => m_OnEnterCockpit;

    public Observable<Unit> ObserveEnterCampaign() => m_OnEnterCampaign;

    public Observable<Unit> ObserveEnterLab() => m_OnEnterLab;

    public void EnterCockpit() => Move("LobbyScene_Cockpit", m_OnEnterCockpit).Forget();

    public void EnterCampaign() => Move("LobbyScene_Campaign", m_OnEnterCampaign).Forget();

    public void EnterLab() => Move("LobbyScene_ScanLab", m_OnEnterLab, restState: "LobbyScene_Idle").Forget();

    private async Task Move(string state, Subject<Unit> arrival, string? restState = null)
    {
        using var busy = EventSystemScope.Lock();

        if (Object.Get<Animator>() is { } animator)
        {
            await animator.PlayAsync(state);

            if (restState is not null)
                animator.Play(restState);
        }
        else
        {
            await this.NextFrame();
        }

        arrival.OnNext(Unit.Default);
    }
}
