using Engine.Animation;

namespace Kav.Minigames.Bricks;

/// <summary>Shows the counted score against the stage's target, and lights each medal as it is reached.</summary>
public sealed partial class MedalGauge : Component
{
    [Child("UI_Stars")]
    private WickGauge _progressBar = null!;

    private MissionData _mission = null!;
    private SoundHelper _sounds = null!;
    private int _achived;

    private Animator Badges => Object.Get<Animator>()!;

    public void ApplyMissionData(MissionData missionData, GameField gameField)
    {
        (_mission, _sounds) = (missionData, gameField.SoundHelper);
        SetMissionProgress(0);
        DeployMissionData(missionData);
    }

    public void SetMissionProgress(int score)
    {
        var wasLit = _progressBar.IsLit;

        _progressBar.Share = (float)score / _mission.TargetScore;
        _progressBar.IsLit = _progressBar.IsFullEnoughForLight;

        if (wasLit && _progressBar.IsLit)
            RefreshBadge(_mission.MedalFor(score));
    }

    private void DeployMissionData(MissionData missionData)
    {
        _achived = 0;
        Badges.Reset();
        Badges.Play("UI_NC_Stars_0");

        for (var medal = 0; medal < MiniGameRound.Gold; medal++)
            _progressBar.PlaceMedal(medal, missionData.Rates[medal] / 100, missionData.ScoreFor(medal + 1));
    }

    private void RefreshBadge(int medal)
    {
        MiniGameRound.Reach(medal);

        for (; _achived < medal; _achived++)
        {
            Badges.SetBool(WickGauge.MedalFlags[_achived], true);
            _sounds.PlaySfx("AchivedBadge");
        }
    }
}
