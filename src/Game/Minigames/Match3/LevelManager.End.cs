namespace Kav.Minigames.Match3;

// How a round ends, and how its medal reaches the host.
public sealed partial class LevelManager
{
    /// <summary>From a clock's strike to the end of the round.</summary>
    public const float BombSeconds = 0.8f;

    private const float WinSeconds = 2;
    private const float FailSeconds = 2.5f;
    private const int BonusPiecesOfTimedLevel = 5;
    private const float TrailGap = 0.3f;
    private const float BonusGap = 0.1f;
    private const float SecondsAfterBonus = 3;

    private bool _isScoreFinal;
    private bool skipWin;

    /// <summary>The medal, from 0 to 3.</summary>
    public int stars { get; private set; }

    public bool IsOver => GameStatus is GameState.GameOver or GameState.PreWinAnimations or GameState.Win;

    private bool IsOutOfPlay => levelData.limit < 1 || (levelData.limitType == LIMIT.TIME && Hud.GetCurrentTime() < 1);

    public void CheckWinLose()
    {
        if (IsOver)
            return;

        if (IsOutOfPlay)
            EndWithEarnedMedal();
        else if (Score >= levelData.star3 || (levelData.IsTotalTargetReached() && !levelData.WaitForMoveOut()))
            gameStatus = GameState.PreWinAnimations;
        else if (field.NextBomb is { timer: < 1 })
            gameStatus = GameState.BombFailed;
        else if (CurrentSubLevel < GetLastSubLevel() && levelData.IsTargetReachedSublevel())
            gameStatus = GameState.ChangeSubLevel;

        CUserInfo.Instance.SetMiniGameScore(Score);
    }

    /// <summary>A bonus run: moves that are left become long matches, and every special piece goes off. A press ends it.</summary>
    public async Task PreWinLoop(int limit)
    {
        var chosen = field.GetRandomItems(levelData.limitType == LIMIT.TIME ? BonusPiecesOfTimedLevel : limit);

        skipWin = false;
        Looks.Words.tapToSkip.SetActive(true);

        foreach (var item in chosen.TakeWhile(_ => !skipWin))
        {
            Looks.SendTrail(item.square, Ignite);
            await this.DelaySeconds(TrailGap, Clock.Scaled);
        }

        await this.Until(() => Looks.animateItems == 0);
        levelData.limit = 0;

        while (!skipWin && GameStatus != GameState.Win && (DragBlocked || field.GetAllExtaItems().Any()))
        {
            if (_step is Step.Rest or Step.Destroying && field.GetAllExtaItems().FirstOrDefault() is { } special)
            {
                field.Strike(0, special.square, field.Pipeline.Open(special.square, field.GetRandomItems(1).FirstOrDefault()?.color ?? -1));
                FindMatches();
            }

            await this.DelaySeconds(BonusGap, Clock.Scaled);
        }

        var finished = Moment.Now;

        await this.Until(() => skipWin || finished.Age >= SecondsAfterBonus);
        Looks.Words.tapToSkip.SetActive(false);

        void Ignite(Square square)
        {
            SpendMove();
            field.SetType(square, Dice.Rules.Chance(0.5) ? ItemsTypes.VERTICAL_STRIPED : ItemsTypes.HORIZONTAL_STRIPED, square.Item!.color);
        }
    }

    private void EndWithEarnedMedal() => gameStatus = Score < levelData.star1 ? GameState.GameOver : GameState.PreWinAnimations;

    // A cascade may still be running, and must not change the medal behind its banner.
    private void GiveUp()
    {
        _isScoreFinal = true;
        EndWithEarnedMedal();
    }

    private void CheckStars()
    {
        stars = MiniGameRound.MedalFor(Score, levelData.star1, levelData.star2, levelData.star3);
        MiniGameRound.Record(stars, Score);
    }

    private void StrikeCurfew()
    {
        _pause.IsAllowed = false;
        Hud.StopTimer();

        if (field.NextBomb is { } bomb)
            Looks.Board.Strike(bomb);
    }

    private Task ShowFailText() => ShowEnd(FailSeconds);

    private async Task PreWinAnimationsCor()
    {
        await ShowEnd(WinSeconds);

        if (GameStatus == GameState.PreWinAnimations)
            gameStatus = GameState.Win;
    }

    private async Task ShowEnd(float seconds)
    {
        (Chosen, Tip) = (null, null);
        _pause.IsAllowed = false;
        Hud.StopTimer();
        CheckStars();
        Looks.ShowEnd();
        Array.ForEach(PraiseSounds, Sounds.StopSoundByName);

        if (!DebugSettings.AI)
        {
            await MiniGameRound.ShowResult(this, Looks.Words.CompleteWord, Looks.Words.FailedWord, seconds);
            return;
        }

        Log.Info($"{(stars > 0 ? "win" : "lose")} score {Score} stars {stars} moves/time rest {levelData.limit}");
        await this.NextFrame();
        RestartLevel();
    }

    private void HandOver()
    {
        OnMenuComplete?.Invoke();
        CheckStars();
        CMiniGameLoader.ShowMiniGameResult().Forget();
    }
}
