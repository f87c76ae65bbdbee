namespace Kav.Minigames.Shooter;

// Points, the effects of items, and the end of the round.
public sealed partial class CTTMain
{
    public const int maxSpeedUpCount = 4;

    private const float TouchDamage = 1000;
    private const float CrashSeconds = 1.2f;
    private const float CalmSeconds = 1;

    public int currentGameScore { get; private set; }

    public int currentSpeedUpCount { get; private set; }

    public int bronzeScore => StageData.missionScore[0];

    public int silverScore => StageData.missionScore[1];

    public int goldScore => StageData.missionScore[2];

    private bool CountsSeconds => StageData.gameMode == TTGameMode.TIME_SURVIVAL;

    public int GetMedalStatus() => MiniGameRound.MedalFor(currentGameScore, bronzeScore, silverScore, goldScore);

    /// <summary>The score stops at gold, which ends every mode but survival.</summary>
    public void AddScore(int score)
    {
        if (!IsPlaying)
            return;

        var mode = StageData.gameMode;

        currentGameScore = Math.Min(currentGameScore + score, goldScore);
        Hud.AddScore(score);
        CUserInfo.Instance.SetMiniGameScore(currentGameScore);

        if (mode == TTGameMode.TIME_SURVIVAL)
            return;

        heroMain.Look.Cheer();
        PlaySound(mode switch
        {
            TTGameMode.EVIL_SHIP => "snd_evilship_explosion",
            TTGameMode.RESCUE_SHIP => "snd_ship_rescue",
            _ => "snd_treasure_take",
        });

        if (currentGameScore >= goldScore)
            GameEnd(isCrashEnd: mode == TTGameMode.EVIL_SHIP).Forget();
    }

    public void UseBomb()
    {
        PlaySound("snd_item_bomb");
        monsterManager.KillAllMonster();
        Effects.Bomb(heroMain.Place);
        Panel.Flash();
    }

    public void GetShield()
    {
        PlaySound("snd_item_shield");
        heroMain.ApplyShield(isOn: true);
    }

    public void GetSpeedUp()
    {
        PlaySound("snd_item_speedup");
        currentSpeedUpCount = Math.Min(currentSpeedUpCount + 1, maxSpeedUpCount);
    }

    public void SetHeroDamage()
    {
        if (!ttStageData.testNeverDie)
            heroMain.ApplyDamage(TouchDamage);
    }

    /// <summary>The small jolt of a hit, which comes several times a second.</summary>
    public void ShakeCamera() => World.Shake(2, 0.06f);

    /// <summary>Decides the medal and leads to the result. Only the first call counts.</summary>
    /// <param name="isCrashEnd">Leaves a moment to watch the explosion before the sea is cleared.</param>
    public async Task GameEnd(bool isCrashEnd)
    {
        if (isGameEnd)
            return;

        StopMoving();
        (isGameEnd, _pause.IsAllowed) = (true, false);
        MiniGameRound.Record(GetMedalStatus(), currentGameScore, CountsSeconds ? Words.Of("SHOOTER_RESULT_SECONDS") : "0");
        CUserInfo.Instance.SetIsMiniGameOver(true);
        Hud.StopTimer();
        Panel.readyAnimation.Hide();

        if (isCrashEnd)
            await this.DelaySeconds(CrashSeconds, Clock.Unscaled);

        ClearAllObject();
        await this.DelaySeconds(CalmSeconds, Clock.Scaled);
        await MiniGameRound.ShowResult(this, Panel.completeText, Panel.failText);
    }

    public void ClearAllObject()
    {
        monsterManager.Clear();
        itemSpawner.Clear();
        nomalItemList.ReturnAll();
        heroMain.Bullets.ReturnAll();
        joyPad.Object.SetActive(false);
    }

    private void HandleInput()
    {
        if (MiniGameRound.TakeForcedMedal() is not { } medal)
            return;

        currentGameScore = medal > 0 ? StageData.missionScore[medal - 1] : 0;
        GameEnd(isCrashEnd: false).Forget();
    }
}
