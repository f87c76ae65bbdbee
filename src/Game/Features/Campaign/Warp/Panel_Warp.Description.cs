namespace Kav.Features.Campaign;

// What is said of the planet in the middle.
public sealed partial class Panel_Warp
{
    public void SetSpaceInfo(int spaceId)
    {
        SetSpaceDefault();

        if (Tables.CampaignSpaceTable13[spaceId] is not { } space)
            return;

        var state = GetSpaceState(m_CurrentSpaceId = spaceId);

        SetDescState(state);
        SetTitle(state, space.title);

        var progress = CCampaignUtils.GetStageClearProgressBySpaceId(spaceId);

        // While the panel fades, the top bar counts for the map again.
        if (IsShown)
        {
            CUserInfo.Instance.SetTrophies(progress.trophyCount);
            UiManager.Instance.GetMainHud()?.SetHudResources(ContentType.Warp, Panel_CampaignMap.CountersOf(spaceId));
        }

        if (state == WarpPlanetState.Off)
        {
            PlaySpaceAniBySpaceId(spaceId, "Warp_Planet_Locked_Center");
            return;
        }

        SetGaugeInfo(SpaceGaugeType.Star, progress.starCount, progress.starTotal);
        SetGaugeInfo(SpaceGaugeType.Trophy, progress.trophyCount, progress.trophyTotal);
        SetGaugeInfo(SpaceGaugeType.Collection, progress.scannerCount, progress.scannerTotal);
        PlaySpaceAniBySpaceId(
            spaceId, m_OpenSpaceId > 0 ? "Warp_Planet_On" : spaceId == m_AlarmSpaceId ? "Warp_Planet_Alarm" : "Warp_Planet_Center");
    }

    /// <summary>Puts the planet that was described so far to rest.</summary>
    public void SetSpaceDefault() => PlaySpaceAniBySpaceId(
        m_CurrentSpaceId,
        m_CurrentSpaceId == m_AlarmSpaceId ? "Warp_Planet_Alarm"
        : GetSpaceState(m_CurrentSpaceId) == WarpPlanetState.Off ? "Warp_Planet_Locked"
        : "Warp_Planet_On");

    public void SetDescState(WarpPlanetState state)
    {
        trs_On.SetActive(state == WarpPlanetState.On);
        trs_Off.SetActive(state == WarpPlanetState.Off);

        if (state == WarpPlanetState.Off && Words.Find($"SPACE_LOCKED_{m_CurrentSpaceId}_TEXT") is { } reason)
            txt_OffDesc.Text = reason;
    }

    public void SetTitle(WarpPlanetState state, string main) => (state == WarpPlanetState.On ? txt_TitleOn : txt_TitleOff).Text = main;

    /// <summary>A gauge with nothing to count is hidden.</summary>
    public void SetGaugeInfo(SpaceGaugeType type, int now, int max)
    {
        var gauge = list_Info[(int)type];

        gauge.txt_Count.Object.Parent!.SetActive(max > 0);

        if (max > 0)
            (gauge.sp_Gauge.Amount, gauge.txt_Count.Text) = ((float)now / max, $"{now}/{max}");
    }

    /// <summary>One gauge of the description.</summary>
    public sealed class Group_Info
    {
        public Image sp_Gauge = null!;
        public Label txt_Count = null!;
    }
}
