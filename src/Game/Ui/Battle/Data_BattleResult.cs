using Kav.Battle.Scene;

namespace Kav.Ui.Battle;

/// <summary>All that the result screen tells of a battle, and where its buttons lead.</summary>
public sealed class Data_BattleResult : ISetData
{
    public int stageID;
    public bool isAdventure;
    public int heroParticipantCnt;
    public BATTLE_STATE_TYPE_12 result;
    public List<RewardData> rewardList = [];
    public List<MissionData> missionList = [];
    public required Action onNextClicked;
    public required Action onExitClicked;
    public required Action onRetryClicked;
    public int beforeStarCnt;
    public int starCnt;
    public int HeroesStanding;
    public int geValue;

    /// <summary>The time that the battle took, in seconds.</summary>
    public int clearTime;

    /// <summary>After a defeat, the levels that the squad lacks.</summary>
    public int redundantLv;

    /// <summary>After a defeat, the levels after which another try is worthwhile.</summary>
    public int LevelsForNextTry;

    /// <summary>After a defeat, the share of the enemies' health that was taken.</summary>
    public float redundantScorePerc;

    /// <summary>Who poses for a victory; without one, any hero who still stands.</summary>
    public SpawnHeroInfo? Champion;

    public bool IsWin => result == BATTLE_STATE_TYPE_12.Win;

    /// <param name="uid">Which item, or for the type Hero which hero or persona.</param>
    public sealed record RewardData(USER_RESOURCE_TYPE_12 rewardType, int uid, long qty)
    {
        /// <summary>What the player had of it when the battle was recorded.</summary>
        public long totalQty { get; init; }
    }

    /// <summary>One mission of an adventure: whether an earlier run cleared it, and whether this one did. Indexed from 1.</summary>
    public sealed record MissionData(int idx, bool isBeforeCleared, bool isCleared)
    {
        /// <summary>The mission counts kills: <see cref="cnt"/> of <see cref="totalCnt"/>.</summary>
        public bool showCnt { get; init; }

        public int cnt { get; init; }

        public int totalCnt { get; init; }

        public bool DidClearedFirstTime => isCleared && !isBeforeCleared;
    }
}
