namespace Kav.MockServer.Records;

/// <summary>Everything the offline server remembers about its one player; its fields are the keys of the save file.</summary>
public sealed class MockUserDataRepository
{
    /// <summary>The last index handed out. The other counters hold the next one.</summary>
    public long lastUserIdx = 10000;

    public long lastUserHeroIdx = 1;
    public long lastUserHeroGearIdx = 1;
    public long lastUserPersonaIdx = 1;
    public long lastUserPersonaSkillIdx = 1;
    public long lastUserPersonaGearIdx = 1;
    public long lastUserSquadSkillIdx = 1;
    public long lastUserFormationIdx = 1;

    // Ordered, because a plain dictionary gives a new gear the place of one that was broken down.
    public OrderedDictionary<long, MockUserInfo> userRepository = [];
    public OrderedDictionary<long, MockUserHero> userHeroRepository = [];
    public OrderedDictionary<long, MockUserHeroGear> userHeroGearRepository = [];
    public OrderedDictionary<long, MockUserPersona> userPersonaRepository = [];
    public OrderedDictionary<long, MockUserPersonaSkill> userPersonaSkillRepository = [];
    public OrderedDictionary<long, MockUserPersonaGear> userPersonaGearRepository = [];
    public OrderedDictionary<long, MockUserSquadSkill> userSquadSkillRepository = [];
    public OrderedDictionary<long, MockUserFormation> userFormationRepository = [];
    public List<MockUserInfinityGadget> userInfinityGadgetRepository = [];
    public List<MockUserClearedStage> userClearedStageRepository = [];
    public List<MockUserCampaignAchieve> userCampaignAchieveRepository = [];
    public OrderedDictionary<int, MockUserMaterialItem> userMaterialItemRepository = [];
    public OrderedDictionary<int, MockUserScanner> userScannerRepository = [];
    public List<MockUserLevelUpReward> userLevelUpRewardRepository = [];
    public List<MockUserMailbox> userMailboxRepository = [];
    public List<MockUserBattlePlay> userBattlePlayRepository = [];
    public OrderedDictionary<CONTENT_BASE_TYPE, MockContentStat> userContentStatRepository = [];
    public List<MockUserScannerEvent> userScannerEventRepository = [];
    public List<MockBattleSquad> userBattleSquadRepository = [];
    public List<MockUserStageDifficulty> userStageDifficultyRepository = [];
    public List<MockBattlePivotData> userBattlePivotDataRepository = [];
    public MockUserAttendance userAttendance = new();

    /// <summary>Saved like everything else, since an adventure can be taken up again after a restart.</summary>
    public CachedAdventureMission? userAdventure;

    /// <summary>What the content no longer knows. Null as long as it has known everything in this save.</summary>
    public RecordsOutOfPlay? outOfPlay;
}
