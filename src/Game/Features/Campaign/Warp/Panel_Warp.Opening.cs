using Kav.Sound;
using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav.Features.Campaign;

// The news that the panel plays once: a planet that has opened, and one whose crack has closed.
public sealed partial class Panel_Warp
{
    private const float FadeSeconds = 0.5f;

    public async Task PlayWarpDirector()
    {
        if (m_OpenSpaceId > 0)
            await PlayOpenSpace();

        var pointsToAlarm = CAMPAIGN_UNLOCK_NOTICE_WARP.IsPending() && m_AlarmSpaceId > 0;
        CAMPAIGN_UNLOCK_NOTICE_WARP.RemoveFirst();

        if (pointsToAlarm)
        {
            await this.Delay(500, Clock.Scaled);
            GoToSelectScroll(m_AlarmSpaceId);
            await this.Delay(500, Clock.Scaled);
        }

        trs_Warp.SetActive(true);
    }

    public async Task PlayOpenSpace()
    {
        using var busy = EventSystemScope.Lock();
        var openId = m_OpenSpaceId;

        WARP_OPEN_SPACE.RemoveFirst();
        await this.Delay(500, Clock.Scaled);
        GoToSelectScroll(openId);
        await this.Delay(1200, Clock.Scaled);
        FadeOthers(0);
        await this.Delay(800, Clock.Scaled);

        m_OpenSpaceId = 0;
        SetSpaceOnBySpaceId(openId);
        SetSpaceInfo(openId);
        PlaySpaceAniBySpaceId(openId, "Warp_Planet_Open");
        m_SpaceScroll.LightStreetTo(GetScrollIdxBySpaceId(openId));
        Sounds.Play("grow.break");
        Sounds.Play("lamp.great");

        await this.Delay(1300, Clock.Scaled);
        FadeOthers(1);
        await this.Delay(500, Clock.Scaled);

        void FadeOthers(float alpha)
        {
            foreach (var other in m_SpaceList.Where(planet => planet.SpaceId != openId).Select(planet => planet.Object))
                PlayObjectFade(other, alpha, FadeSeconds, active: true);

            PlayObjectFade(trs_Space_Description, alpha, FadeSeconds, active: true);
        }
    }

    public void SetSpaceOnBySpaceId(int spaceId) => GetPlanetPresenter(spaceId)?.SetSpaceOn();

    /// <param name="active">Whether the object is active when the fade has ended.</param>
    public void PlayObjectFade(SceneObject? obj, float endValue, float time, bool active)
    {
        if (obj != null && obj.InChildren<UiGroup>() is { } group)
            group.Tween(group.Alpha, endValue, time, Clock.Scaled, alpha => group.Alpha = alpha).OnComplete(() => obj.SetActive(active));
    }
}
