namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    public const float STRATEGY_USE_COOLTIME = 30;

    private const float AimingSpeed = 0.05f;

    private float[] m_GameSpeedTypes = [1];

    /// <summary>The seconds since the tactics were last used.</summary>
    public float strategyPassedTime { get; set; }

    public bool CanUseStrategyMode => State == GameState.Playing && strategyPassedTime >= STRATEGY_USE_COOLTIME;

    private static int SpeedIndex
    {
        get => CUserInfo.Instance.PrefNewBattleSpdIdx;
        set => CUserInfo.Instance.PrefNewBattleSpdIdx = value;
    }

    public float GetStrategyCooltimeRatio() => strategyPassedTime / STRATEGY_USE_COOLTIME;

    public void ResetStrategyTime() => strategyPassedTime = 0;

    public void SetupSpeed()
    {
        m_GameSpeedTypes = [.. Tables.ConfigTable12.Data.BattleSpeedOptions];

        if ((uint)SpeedIndex >= m_GameSpeedTypes.Length)
            SpeedIndex = 0;
    }

    public void SetSpeedBySpeedTableIdx(int idx) => (Time.Scale, SpeedIndex) = (m_GameSpeedTypes[idx], idx);

    public void ApplyCurrentSpeedSettingToGame() => SetSpeedBySpeedTableIdx(SpeedIndex);

    public void ToggleGameSpeed() => SetSpeedBySpeedTableIdx((SpeedIndex + 1) % m_GameSpeedTypes.Length);

    public void PauseTimer() => Time.Scale = 0;

    public void ResumeTimer()
    {
        ApplyCurrentSpeedSettingToGame();
        IsPersonaSkillUIInProgress = false;
    }

    public void PauseTimerForActiveSkill() => (Time.Scale, IsPersonaSkillUIInProgress) = (AimingSpeed, true);
}
