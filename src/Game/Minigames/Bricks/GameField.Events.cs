namespace Kav.Minigames.Bricks;

// What the field makes of hits and skills: points, sounds and lives.
public sealed partial class GameField
{
    /// <summary>Semitones by which bricks sound higher, for each since the paddle last had the ball.</summary>
    private static readonly int[] Climb = [0, 2, 5, 7, 9, 12];

    private int _bricksInRun;

    /// <summary>Takes a life. Where the heart is endless, it costs only the time.</summary>
    public void LoseLife()
    {
        Effects.Shake(10, 0.3f);

        if (Mission.Mission != MissionKind.Refill)
            HeartPanel.Life--;
    }

    private Ball AttachBallEventHandler(Ball ball)
    {
        Listen(ball.Hits);
        ball.OnContactBottomEvent += () => LoseBall(ball);
        ball.OnContactWallEvent += () => SoundHelper.PlaySfx("HitWall", ball.Place);
        ball.OnContactTopEvent += () => SoundHelper.PlaySfx("HitTop", ball.Place);
        ball.OnContactPaddleEvent += () =>
        {
            _bricksInRun = 0;
            SoundHelper.PlaySfx("HitBar", ball.Place);
        };

        return ball;
    }

    private void AttachPaddleEventHandler()
    {
        Listen(Paddle.MissileHits);
        Paddle.OnContactBulletEvent += LoseTurn;
        Paddle.OnApplySlowSkillEvent += () => Ball.ShiftDown();
        Paddle.OnApplyFastSkillEvent += () => Ball.ShiftUp();
        Paddle.OnApplyLifeBonusSkillEvent += GainLife;
        Paddle.OnApplyDisruptionSkillEvent += SplitBalls;
        Paddle.OnPlaySfxEvent += name => CLogger.Log("sfxName is {0}", name);
        Paddle.OnPlaySfxEvent += name => SoundHelper.PlaySfx(name);
    }

    private void Listen(HitEvents hits)
    {
        hits.OnContactBlockEvent += BreakBlock;
        hits.OnStrikeBlockEvent += StrikeBlock;
        hits.OnContactBossEvent += boss => Score(boss.CollisionPoints, boss.Index);
        hits.OnKillingBossEvent += boss =>
        {
            Score(boss.KillPoints, boss.Index);
            Spawn.RemoveBoss(isAnim: true);
        };
    }

    private void Score(int points, int index) => HudPanel.ScoreCounter.AddScoreData(new PointsData(points, index));

    private void BreakBlock(Block block)
    {
        Score(block.Points, block.Index);
        Spawn.RemoveBlock(block, InfoManager.ItemInfo);
        SoundHelper.PlaySfx("BreakBlock", block.Object.Position, Climb[Math.Min(_bricksInRun++, Climb.Length - 1)]);
    }

    private void StrikeBlock(string blockName)
    {
        if (blockName is "Silver Noise" or "Gold Noise")
            SoundHelper.PlaySfx(blockName is "Silver Noise" ? "HitSilver" : "HitGold");
    }

    private void LoseTurn()
    {
        LoseLife();
        Paddle.Look.Stumble();
        SetPause(true);
    }

    private void GainLife()
    {
        if (HeartPanel.Life >= HeartPanel.MostLives)
            return;

        HeartPanel.Life++;
        SoundHelper.PlaySfx("ChargeLife");
    }
}
