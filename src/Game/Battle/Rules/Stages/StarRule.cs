namespace Kav.Battle.Rules;

/// <summary>What the stars of a won battle take, as a rule and in words. The fewer have fallen, the more there are.</summary>
public static class StarRule
{
    public static int CalculateStar(int totalHeroCnt, int aliveHeroCnt) => (totalHeroCnt, aliveHeroCnt) switch
    {
        ( < 1 or > Limits.SquadSize, _) => throw new ArgumentOutOfRangeException(null, "Hero has to be exist in range 1 to 5"),
        (1, _) => 3,
        _ when aliveHeroCnt == totalHeroCnt => 3,
        (2, _) => 2,
        _ => aliveHeroCnt * 2 >= totalHeroCnt ? 2 : 1,
    };

    /// <summary>What a squad of this size must do for the first, second or third star.</summary>
    public static string GetBattleStarConditionString(this ClientStringTable texts, int heroParticipantCnt, int starCnt) =>
        texts.Get((heroParticipantCnt, starCnt) switch
        {
            ( < 1 or > Limits.SquadSize, _) or (_, < 1 or > Limits.MostStars) =>
                throw new ArgumentException($"ERR hero:{heroParticipantCnt} star:{starCnt}"),
            (1, _) or (_, 1) => "STAGE_STARCHECK_01",
            (2, 2) => "STAGE_STARCHECK_06",
            (3, 2) => "STAGE_STARCHECK_05",
            (4, 2) => "STAGE_STARCHECK_02",
            (5, 2) => "STAGE_STARCHECK_03",
            _ => "STAGE_STARCHECK_04",
        });
}
