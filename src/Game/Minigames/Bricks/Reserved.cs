namespace Kav.Minigames.Bricks;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class BossFactory
{
    public Boss GetRandom(BossData data) => Dice.Rules.Pick(_templates)(data);
}

public sealed partial class MedalGauge
{
    /// <summary>The share of the target score that has been reached, from 0 to 1.</summary>
    public float GetMissionProgress() => _progressBar.Share;
}

public sealed partial class PlayTimer
{
    public void SetInifiniteTimer()
    {
        ResetTimer();
        IsWorking = true;
    }
}

public sealed partial class RewardPopup
{
    /// <param name="collectionIndex">1 to 3 for bronze to gold.</param>
    public void SetActiveCollection(int collectionIndex)
    {
        foreach (var (index, medal) in _collectionList.Index())
            medal.Object.SetActive(index == collectionIndex - 1);
    }

    public void SetLevelText(int stage) => _levelText.SetNumber(stage);

    public void SetGuideText(string guide) => _guideText.Text = guide;

    public void SetScoreText(int achivedScore, float duration) =>
        this.Count(0, achivedScore, duration, Clock.Scaled, _scoreText.SetAmount);
}

public abstract partial class Sheet<TRow>
{
    public void RemoveData(int arrayIndex) => _dataList.RemoveAt(arrayIndex);
}
