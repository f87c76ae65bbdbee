namespace Kav.Data;

// A slot is empty until its phase has loaded, and nothing that reads it runs before then. Slots load in this order.
public static partial class Tables
{
    [Table("test_case_scenario", TableLoadType.Lobby)]
    public static TestCaseScenarioTable TestCaseScenarioTable { get; set; } = null!;

    [Table("test_case_scenario_branch", TableLoadType.Lobby)]
    public static TestCaseScenarioBranchTable TestCaseScenarioConstraintsTable { get; set; } = null!;

    [Table("product_iap", TableLoadType.Lobby)]
    public static ProductIAPTable ProductIAPTable { get; set; } = null!;

    [Table("client_string", TableLoadType.Login)]
    public static ClientStringTable ClientStringTable { get; set; } = null!;

    [Table("system_result_code", TableLoadType.Lobby)]
    public static SystemResultCodeTable SystemResultCodeTable { get; set; } = null!;

    [Table("cut_Install_prologue", TableLoadType.Login)]
    public static CutInstallPrologueTable CutInstallPrologueTable { get; set; } = null!;

    [Table("item_data_2", TableLoadType.Lobby)]
    public static ItemData2Table ItemData2Table { get; set; } = null!;

    [Table("item_stat_operation_2", TableLoadType.Lobby)]
    public static ItemStatOperation2Table ItemStatOperation2Table { get; set; } = null!;

    [Table("item_persona_stat_operation", TableLoadType.Lobby)]
    public static ItemPersonaStatOperationTable ItemPersonaStatOperationTable { get; set; } = null!;

    [Table("item_grade_up", TableLoadType.Lobby)]
    public static ItemGradeUpTable ItemGradeUpTable { get; set; } = null!;

    [Table("item_level_up", TableLoadType.Lobby)]
    public static ItemLevelUpTable ItemLevelUpTable { get; set; } = null!;

    [Table("function_factor", TableLoadType.Lobby)]
    public static FunctionFactorTable FunctionFactorTable { get; set; } = null!;

    [Table("usable_condition", TableLoadType.Lobby)]
    public static UsableConditionTable UsableConditionTable { get; set; } = null!;

    [Table("skill_basic", TableLoadType.Lobby)]
    public static SkillDataBasicTable SkillDataBasicTable { get; set; } = null!;

    [Table("skill_operation", TableLoadType.Lobby)]
    public static SkillDataOperationTable SkillDataOperationTable { get; set; } = null!;

    [Table("skill_operation_value", TableLoadType.Lobby)]
    public static SkillDataOperationValueTable SkillDataOperationValueTable { get; set; } = null!;

    [Table("effect_basic", TableLoadType.Lobby)]
    public static SkillEffectBasicTable SkillEffectBasicTable { get; set; } = null!;

    [Table("effect_operation", TableLoadType.Lobby)]
    public static SkillDataOperationTable SkillEffectOperationTable { get; set; } = null!;

    [Table("ground_object_basic", TableLoadType.Lobby)]
    public static SkillGroundObjectBasicTable SkillGroundObjectBasicTable { get; set; } = null!;

    [Table("ground_object_operation", TableLoadType.Lobby)]
    public static SkillDataOperationTable SkillGroundObjectOperationTable { get; set; } = null!;

    [Table("projectile_basic", TableLoadType.Lobby)]
    public static SkillProjectileBasicTable SkillProjectileBasicTable { get; set; } = null!;

    [Table("projectile_operation", TableLoadType.Lobby)]
    public static SkillDataOperationTable SkillProjectileOperationTable { get; set; } = null!;

    [Table("visual_effect", TableLoadType.Lobby)]
    public static SkillVisualEffectTable SkillVisualEffectTable { get; set; } = null!;

    [Table("config_1.2", TableLoadType.Login)]
    public static ConfigTable12 ConfigTable12 { get; set; } = null!;

    [Table("product_1.2", TableLoadType.Lobby)]
    public static ProductTable12 ProductTable12 { get; set; } = null!;

    [Table("campaign_space_1.3", TableLoadType.Lobby)]
    public static CampaignSpaceTable13 CampaignSpaceTable13 { get; set; } = null!;

    [Table("campaign_episode_1.3", TableLoadType.Lobby)]
    public static CampaignEpisodeTable13 CampaignEpisodeTable13 { get; set; } = null!;

    [Table("campaign_stage_1.3", TableLoadType.Lobby)]
    public static CampaignStageTable13 CampaignStageTable13 { get; set; } = null!;

    [Table("campaign_adv_stage_1.3", TableLoadType.Lobby)]
    public static CampaignAdvStageTable13 CampaignAdvStageTable13 { get; set; } = null!;

    [Table("campaign_stage_battlemap_1.5", TableLoadType.Lobby)]
    public static CampaignStageBattleMapTable15 CampaignStageBattleMapTable15 { get; set; } = null!;

    [Table("monster_spawn_001", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_001 { get; set; } = null!;

    [Table("monster_spawn_002", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_002 { get; set; } = null!;

    [Table("monster_spawn_003", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_003 { get; set; } = null!;

    [Table("monster_spawn_004", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_004 { get; set; } = null!;

    [Table("monster_spawn_005", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_005 { get; set; } = null!;

    [Table("monster_spawn_006", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_006 { get; set; } = null!;

    [Table("monster_spawn_007", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_007 { get; set; } = null!;

    [Table("monster_spawn_008", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_008 { get; set; } = null!;

    [Table("monster_spawn_009", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_009 { get; set; } = null!;

    [Table("monster_spawn_010", TableLoadType.Lobby)]
    public static CampaignMonsterSpawnTable _monster_spawn_010 { get; set; } = null!;

    [Table("campaign_stage_reward_1.3", TableLoadType.Lobby)]
    public static CampaignStageRewardTable13 CampaignStageRewardTable13 { get; set; } = null!;

    [Table("campaign_map_object_1.3", TableLoadType.Lobby)]
    public static CampaignMapObjectTable13 CampaignMapObjectTable13 { get; set; } = null!;

    [Table("campaign_infinity_gadget_1.3", TableLoadType.Lobby)]
    public static CampaignInfinityGadgetTable13 CampaignInfinityGadgetTable13 { get; set; } = null!;

    [Table("cut_event_1.3", TableLoadType.Lobby)]
    public static CutEventTable13 CutEventTable13 { get; set; } = null!;

    [Table("cut_event_integration_1.3", TableLoadType.Lobby)]
    public static CutEventIntegrationTable13 CutEventIntegrationTable13 { get; set; } = null!;

    [Table("acting_event", TableLoadType.Lobby)]
    public static ActingEventTable ActingEventTable { get; set; } = null!;

    [Table("cut_event_minigame", TableLoadType.Lobby)]
    public static CutEventMinigameTable CutEventMinigameTable { get; set; } = null!;

    [Table("cut_event_integration_minigame", TableLoadType.Lobby)]
    public static CutEventIntegrationMinigameTable CutEventIntegrationMinigameTable { get; set; } = null!;

    [Table("campaign_adv_stage_option", TableLoadType.Lobby)]
    public static CampaignAdvStageOptionTable13 CampaignAdvStageOptionTable13 { get; set; } = null!;

    [Table("campaign_adv_stage_missions", TableLoadType.Lobby)]
    public static CampaignAdvStageMissionTable13 CampaignAdvStageMissionTable13 { get; set; } = null!;

    [Table("campaign_adv_stage_changes", TableLoadType.Lobby)]
    public static CampaignAdvStageChangesTable13 CampaignAdvStageChangesTable13 { get; set; } = null!;

    [Table("campaign_adv_stage_eff_option", TableLoadType.Lobby)]
    public static CampaignAdvStageEffOptionTable13 CampaignAdvStageEffOptionTable13 { get; set; } = null!;

    [Table("content_open", TableLoadType.Lobby)]
    public static ContentOpenTable ContentOpenTable { get; set; } = null!;

    [Table("content_guide", TableLoadType.Lobby)]
    public static ContentGuideTable ContentGuideTable { get; set; } = null!;

    [Table("content_guide_detail", TableLoadType.Lobby)]
    public static ContentGuideDetailTable ContentGuideDetailTable { get; set; } = null!;

    [Table("battle_config", TableLoadType.Lobby)]
    public static BattleConfigTable BattleConfigTable { get; set; } = null!;

    [Table("hero_level_up", TableLoadType.Lobby)]
    public static HeroLevelUpTable HeroLevelUpTable { get; set; } = null!;

    [Table("persona_level_up", TableLoadType.Lobby)]
    public static PersonaLevelUpTable PersonaLevelUpTable { get; set; } = null!;

    [Table("persona_rank_up", TableLoadType.Lobby)]
    public static PersonaRankUpTable PersonaRankUpTable { get; set; } = null!;

    [Table("hero_basic", TableLoadType.Lobby)]
    public static ActorBasicTable HeroBasicTable { get; set; } = null!;

    [Table("hero_stat", TableLoadType.Lobby)]
    public static ActorStatTable HeroStatTable { get; set; } = null!;

    [Table("persona_basic", TableLoadType.Lobby)]
    public static ActorBasicTable PersonaBasicTable { get; set; } = null!;

    [Table("persona_stat", TableLoadType.Lobby)]
    public static ActorStatTable PersonaStatTable { get; set; } = null!;

    [Table("monster_basic", TableLoadType.Lobby)]
    public static ActorBasicTable MonsterBasicTable { get; set; } = null!;

    [Table("monster_stat", TableLoadType.Lobby)]
    public static ActorStatTable MonsterStatTable { get; set; } = null!;

    [Table("combat_power", TableLoadType.Lobby)]
    public static CombatPowerTable CombatPowerTable { get; set; } = null!;

    [Table("actor_combat_power", TableLoadType.Lobby)]
    public static ActorCombatPowerTable ActorCombatPowerTable { get; set; } = null!;

    [Table("immune", TableLoadType.Lobby)]
    public static ImmuneTable ImmuneTable { get; set; } = null!;

    [Table("zodiac_setting", TableLoadType.Lobby)]
    public static ZodiacSettingTable ZodiacSettingTable { get; set; } = null!;

    [Table("scanner", TableLoadType.Lobby)]
    public static ScannerTable ScannerTable { get; set; } = null!;

    [Table("scanner_ticket", TableLoadType.Lobby)]
    public static ScannerTicketTable ScannerTicketTable { get; set; } = null!;

    [Table("init_hero_1.2", TableLoadType.Lobby)]
    public static InitHeroTable12 InitHeroTable12 { get; set; } = null!;

    [Table("init_persona_1.2", TableLoadType.Lobby)]
    public static InitPersonaTable12 InitPersonaTable12 { get; set; } = null!;

    [Table("init_hero_gear_1.2", TableLoadType.Lobby)]
    public static InitHeroGearTable12 InitHeroGearTable12 { get; set; } = null!;

    [Table("gear_1.2", TableLoadType.Lobby)]
    public static HeroGearTable12 HeroGearTable12 { get; set; } = null!;

    [Table("scan_symbol_1.2", TableLoadType.Lobby)]
    public static ScanSymbolTable12 ScanSymbolTable12 { get; set; } = null!;

    [Table("scan_reels_1.2", TableLoadType.Lobby)]
    public static ScanReelsTable12 ScanReelsTable12 { get; set; } = null!;

    [Table("scan_paytable_1.2", TableLoadType.Lobby)]
    public static ScanPaytableTable12 ScanPaytableTable12 { get; set; } = null!;

    [Table("scan_payline_1.2", TableLoadType.Lobby)]
    public static ScanPaylineTable12 ScanPaylineTable12 { get; set; } = null!;

    [Table("player_level_1.2", TableLoadType.Lobby)]
    public static PlayerLevelTable12 PlayerLevelTable12 { get; set; } = null!;

    [Table("player_levelup_reward", TableLoadType.Lobby)]
    public static PlayerLvUpTable PlayerLvUpTable { get; set; } = null!;

    [Table("player_rank_fuel", TableLoadType.Lobby)]
    public static PlayerRankFuelTable PlayerRankFuelTable { get; set; } = null!;

    [Table("init_scanner", TableLoadType.Lobby)]
    public static InitScannerTable InitScannerTable { get; set; } = null!;

    [Table("collection_reward", TableLoadType.Lobby)]
    public static CollectionRewardTable CollectionRewardTable { get; set; } = null!;

    [Table("mailbox", TableLoadType.Lobby)]
    public static MailboxTable MailboxTable { get; set; } = null!;

    [Table("mailbox_item", TableLoadType.Lobby)]
    public static MailboxItemTable MailboxItemTable { get; set; } = null!;

    [Table("lootbox_data", TableLoadType.Lobby)]
    public static LootboxDataTable LootboxDataTable { get; set; } = null!;

    [Table("lootbox_reward_preset", TableLoadType.Lobby)]
    public static LootboxRewardTable LootboxRewardTable { get; set; } = null!;

    [Table("product_lootbox_setting", TableLoadType.Lobby)]
    public static ProductLootboxSettingTable ProductLootboxSettingTable { get; set; } = null!;

    [Table("product_lootbox_price", TableLoadType.Lobby)]
    public static ProductLootboxPriceTable ProductLootboxPriceTable { get; set; } = null!;

    [Table("scan_setting", TableLoadType.Lobby)]
    public static ScanSettingTable ScanSettingTable { get; set; } = null!;

    [Table("zodiac_relation", TableLoadType.Lobby)]
    public static ZodiacRelationTable ZodiacRelationTable { get; set; } = null!;

    [Table("zodiac_level", TableLoadType.Lobby)]
    public static ZodiacLevelTable ZodiacLevelTable { get; set; } = null!;

    [Table("class_relation", TableLoadType.Lobby)]
    public static ClassRelationTable ClassRelationTable { get; set; } = null!;

    [Table("class_level", TableLoadType.Lobby)]
    public static ClassLevelTable ClassLevelTable { get; set; } = null!;

    [Table("scanner_setting", TableLoadType.Lobby)]
    public static ScannerSettingTable ScannerSettingTable { get; set; } = null!;

    [Table("scanner_level", TableLoadType.Lobby)]
    public static ScannerLevelTable ScannerLevelTable { get; set; } = null!;

    [Table("persona_duplication", TableLoadType.Lobby)]
    public static PersonaDuplicationTable PersonaDuplicationTable { get; set; } = null!;

    [Table("scanner_event", TableLoadType.Lobby)]
    public static ScannerEventTable ScannerEventTable { get; set; } = null!;

    [Table("scanner_event_stage", TableLoadType.Lobby)]
    public static ScannerEventStageTable ScannerEventStageTable { get; set; } = null!;

    [Table("scanner_event_jewel_setting", TableLoadType.Lobby)]
    public static ScannerEventJewelSettingTable ScannerEventJewelSettingTable { get; set; } = null!;
}
