using ContentBuilder.Baking;
using ContentBuilder.Checking;
using ContentBuilder.Data;
using ContentBuilder.Data.Rules;
using Engine.Assets;

namespace Game.Tests.Data;

/// <summary>Breaks one row of the real content for each rule, and expects the checker to name its file, its row and the reason.</summary>
public sealed class TableRuleTests
{
    private const int Cut = 1101001401;
    private const int LongMatch = 1101001451;
    private const int KiteVolley = 1101000451;
    private const int Arrow = 1101000401;
    private const int StreetOfLamps = 1201003661;
    private const int Nothing = 999;

    private static readonly ContentSources Content = ContentSources.OfRepository();

    // Each case breaks something and answers the row that is to be blamed for it.
    private static readonly Dictionary<string, Func<TableSet, object>> Cases = new()
    {
        ["campaign_stage_1.3 has no row 0"] = set => Break(set.Config, x => x.tutorial_clear_check_stage_id = 0),
        ["campaign_space_1.3 has no row 10000"] = set => Break(set.Config, x => x.init_era_id = 10000),
        ["5 fuel for each charge"] = set => Break(set.Config, x => x.fuels_charge_once = 4),
        ["exactly two speeds"] = set => Break(set.Config, x => x.battle_speed_options = "1.0,1.5,2.0"),
        ["first formation has 5 places"] = set => Break(set.Config, x => x.init_hero_formation = [Linstock, 0, 0, 0, 0]),
        ["hero_level_up has no row 60"] = set => Break(set.Config, x => x.hero_max_level = 200),
        ["persona_level_up has no row 60"] = set => Break(set.Config, x => x.persona_max_level = 61),
        ["need a stop on each reel"] = set => Break(set.Config, x => x.scan_tutorial_array[3] = 30),
        ["without a persona cannot fight"] = Row<InitHeroTable12Data>(x => x.hero_id = 11010001),
        ["item_data_2 has no row 15"] = Row<InitHeroGearTable12Data>(x => x.hgear_id = 15),
        ["Captain levels must run"] = Row<PlayerLevelTable12Data>(x => x.level = 2),
        ["player_rank_fuel has no row"] = Row<PlayerLevelTable12Data>(x => x.rank = Nothing),
        ["zodiac_level has no row"] = Row<ZodiacRelationTableData>(x => x.type_5 = 0),
        ["divide by the three gaps"] = Row<BattleConfigTableData>(x => x.critical_damage_gap = 0),
        ["knows no factor 'luck'"] = Row<FunctionFactorTableData>(x => x.function_factor_operation = "luck"),

        ["starts with 13"] = Actor(Gloamling, x => x.actor_id = Linstock),
        ["Without an element"] = Actor(Gloamling, x => x.element = ELEMENT_TYPE_12.FREE),
        ["monster_stat has no row"] = Actor(Gloamling, x => x.actor_id = 13019999),
        ["immune has no row"] = Actor(Gloamling, x => x.immune = Nothing),
        ["never leaves the field"] = Actor(Gloamling, x => x.dying_time = 0),
        ["skill_operation_value has no row"] = Actor(Gloamling, x => x.normal_attack = [1101001471]),
        ["skill_basic has no row"] = Actor(Linstock, x => x.auto_skill = Nothing),
        ["at most 15 letters"] = Actor(Linstock, x => x.name = "Noctuelle Farlight"),
        ["must see 60 m"] = Actor(Linstock, x => x.target_sc = 13),
        ["1 to 4 normal attacks"] = Actor(Linstock, x => x.normal_attack = []),
        ["all in turn or all by cooldown"] = Actor(Linstock, x => x.normal_attack = [Cut, 1301000711]),
        ["exactly one skill"] = Actor(Argand, x => x.active_skill = [StreetOfLamps, LongMatch]),
        ["persona_duplication has no row"] = Actor(Argand, x => x.actor_id = 12019999),
        ["persona_rank_up has no row"] = Actor(Argand, x => x.actor_id = 12019999),

        ["at least one operation"] = Skill(Cut, x => x.id = Nothing),
        ["A skill's levels must run"] = Skill(StreetOfLamps + 2, x => x.level = 5),
        ["ids that follow each other"] = Skill(StreetOfLamps, x => x.group_id = Nothing),
        ["aims at its user"] = Skill(Cut, x => x.target = SKILL_DATA_TARGET_TYPE.user_area),
        ["usable_condition has no row"] = Skill(Cut, x => x.usable_condition = SKILL_DATA_USABLE_CONDITION_TYPE.conditional),
        ["needs an area"] = Skill(StreetOfLamps, x => x.indicator = SKILL_DATA_AREA_TYPE.none),
        ["has no size"] = Skill(LongMatch, x => x.indicator_scale = "\"right\":200,\"front\":100"),
        ["cannot be read"] = Skill(LongMatch, x => x.indicator_scale = "{\"radius\":200}"),
        ["function_factor has no row luck"] = Operation(Cut, x => x.operation_key = "luck"),
        ["effect_basic has no row skill_damage_per"] = Operation(Cut, x => x.operation = SKILL_DATA_OPERATION_TYPE.effect),
        ["always comes to 1"] = Operation(Cut, x => x.operation_key = "skill_damage_int"),
        ["Only an effect can take effect_stun back"] = Operation(Cut, x => x.operation_key = "effect_stun"),
        ["only touch its user"] = Operation(Cut, x => x.judgement = SKILL_DATA_OPERATION_JUDGEMENT_TYPE.skill_start),
        ["shoots can do nothing else"] = Then(Operation(Cut, x => x.parent_id = Arrow), Skill(Arrow, _ => { })),
        ["cannot place anything on one"] = Then(Operation(KiteVolley, x => x.parent_id = StreetOfLamps), Ground(KiteVolley, _ => { })),
        ["neither shoot nor place"] = Then(
            set => Break(set.Rows<SingleOperationTableData>("ground_object_operation")[0],
                x => x.operation = SKILL_DATA_OPERATION_TYPE.projectile),
            Ground(KiteVolley, _ => { })),
        ["same_group 0"] = Row<SkillEffectBasicTableData>(x => x.same_group = 0),
        ["or it never ends"] = Row<SkillEffectBasicTableData>(x => x.duration = 0),
        ["in a circle"] = Row<SkillEffectBasicTableData>(x => x.max_stack_change_effect_id = x.id),

        ["A gear's levels must run"] = Item(15001113, x => x.level = 9),
        ["item_level_up has no row 1_1_1_11"] = Item(15001119, x => x.level_id = 11),
        ["has the same options"] = Item(15001113, x => x.id = 15002113),
        ["A shade's grades must run"] = Item(16000111, x => x.grade = ITEM_GRADE_TYPE.EPIC),
        ["item_grade_up has no row"] = Item(16000111, x => x.grade_up_id = 0),
        ["lootbox_data has no row"] = Item(19800000, x => x.category = ITEM_MOUNT_CATEGORY_TYPE.ITEMLOOTBOX),
        ["function_factor has no row speed"] = Row<ItemStatOperation2TableData>(x => x.function_factor = "speed"),
        ["item_data_2 has no row 999"] = Row<ItemGradeUpTableData>(x => x.charge_item_3 = Nothing),
        ["Boxes are opened with"] = Row<LootboxDataTableData>(x => x.consume_type = (int)USER_RESOURCE_TYPE_12.EquipBoxes),
        ["nothing to draw"] = Row<LootboxDataTableData>(x => x.preset_id = Nothing),
        ["at least one of something"] = Row<LootboxRewardTableData>(x => x.reward_qty = 0),
        ["InfinityGadgets cannot be given or paid"] = Row<ProductTable12Data>(x => x.payment_type = USER_RESOURCE_TYPE_12.InfinityGadgets),
        ["PersonaGear cannot be given"] = Row<CampaignStageReward13Data>(x => x.reward_type = USER_RESOURCE_TYPE_12.PersonaGear),
        ["Hero cannot be given"] = Row<LootboxRewardTableData>(x => x.reward_type = (int)USER_RESOURCE_TYPE_12.Hero),
        ["product_lootbox_price has no row"] = Then(
            set => Break(set.Rows<LootboxRewardTableData>().ToList(), rows => rows.ForEach(x => x.preset_id = 4)),
            Row<ProductLootboxSettingTableData>(_ => { })),

        ["starts with 181"] = Stage("1-1", x => x.stage_id = 10100),
        ["Stage ids rise"] = Stage("1-5", x => x.stage_id = 18100002),
        ["a condition for each before"] = Stage("1-5", x => x.before_condition = []),
        ["campaign_stage_1.3 has no row 999"] = Stage("1-5", x => x.next_id = [Nothing]),
        ["campaign_adv_stage_missions has no row"] = Stage("1-5", x => x.before_condition = [2]),
        ["client_string has no row EPIC_SUMMERY"] = Stage("4-9", x => x.stage_id = 18100399),
        ["campaign_stage_battlemap_1.5 has no row"] = Stage("4-9", x => x.stage_id = 18100399),
        ["the sum of all GE"] = Stage("1-6", x => x.end_stage = 1),
        ["so it never opens"] = Row<CampaignSpace13Data>(x => x.demand_ge = 1),
        ["hero_basic has no row 0"] = Row<CampaignStageReward13Data>(x => x.reward_type = USER_RESOURCE_TYPE_12.Hero),
        ["A mission pays nothing but"] = Row<CampaignStageReward13Data>(
            x => x.reward_type = USER_RESOURCE_TYPE_12.HeroGear, x => x.category == CAMPAIGN_REWARD_CATEGORY_13.MISSION1),
        ["tutorial can be skipped"] = Row<CampaignInfinityGadget13Data>(x => x.stage_id = 18100002),
        ["No stage opens this scanner"] = Row<ScannerTableData>(x => x.scan_id = 10002001),

        ["stands in two files"] = set => Break(set.Rows<CampaignMonsterSpawnData>()[^1], x => x.spawn_id = 1810000100),
        ["monster_basic has no row"] = Row<CampaignMonsterSpawnData>(x => x.monster_id = Nothing),
        ["level is at least 1"] = Row<CampaignMonsterSpawnData>(x => x.monster_lv = -2),
        ["repeats needs a count"] = Row<CampaignMonsterSpawnData>(x => x.repeat_type = RepeatType.Death),
        ["one boss at most"] = Then(Row<CampaignMonsterSpawnData>(x => x.boss_spawn = true), Battle(18100001, _ => { })),
        ["needs 5 places"] = Battle(18100001, x => x.hero_slot_data = """[{"idx":1,"x":0,"z":8}]"""),
        ["three sizes of field"] = Battle(18100001, x => x.map_collider = 4),
        ["needs 3 enemies, but 2 come"] = Battle(18100102, x => x.stage_victory_value2 = 3),
        ["time runs out"] = Battle(18100006, x => x.stage_victory_value1 = 600_000),

        ["has one start"] = Then(Row<CampaignAdvStage13Data>(x => x.adv_type = 0), Row<CampaignAdvStageOption13Data>(_ => { })),
        ["missions 1, 2 and 3"] = Then(
            Row<CampaignAdvStageMissionTable13Data>(x => x.index = 2), Row<CampaignAdvStageOption13Data>(_ => { })),
        ["one or two others"] = Row<CampaignAdvStage13Data>(x => x.next_id = [-1]),
        ["of its own adventure"] = Row<CampaignAdvStage13Data>(x => x.next_id = [18202002]),
        ["needs one clock"] = Row<CampaignAdvStageMissionTable13Data>(
            x => x.clear_condition = ADV_STAGE_CLEAR_CONDITION_TYPE_13.TIME_LIMIT),
        ["campaign_adv_stage_1.3 has no row"] = Row<CampaignAdvStageMissionTable13Data>(x => x.uid = Nothing),
        ["steps of a change must run"] = Row<CampaignAdvStageChanges13Data>(x => x.play_seq = 2),

        ["end in 001"] = Row<ScannerTableData>(x => x.scan_id = 10001007),
        ["has no medals"] = Row<ScannerTableData>(x => x.scan_id = 10001999),
        ["collection_reward has no row"] = Row<ScannerTableData>(x => x.scan_id = 10002001),
        ["exactly 5 reels"] = Then(Row<ScanReelsTable12Data>(x => x.mode = 1), Row<ScannerTableData>(_ => { })),
        ["no symbol 5"] = Row<ScanReelsTable12Data>(x => x.reels += ",5"),
        ["its symbol on every reel"] = Row<ScanReelsTable12Data>(x => x.reels = x.reels.Replace(",22,", ",200,")),
        ["Only the middle reel"] = Row<ScanReelsTable12Data>(x => x.reels += ",99"),
        ["one symbol twice"] = Row<ScanReelsTable12Data>(x => x.reels += ",3"),
        ["scanner_event_stage has no row"] = Row<ScannerEventTableData>(x => x.id = Nothing),
        ["nothing but fuel"] = Row<ScannerEventTableData>(x => x.reward5_type = (int)USER_RESOURCE_TYPE_12.Minerals),
        ["no resource but fuel"] = Row<CollectionRewardTableData>(x => x.reward_type = (int)USER_RESOURCE_TYPE_12.SkillBooks),
        ["without jewels"] = Row<ScannerEventStageTableData>(x => x.jewel = []),
        ["must lie under closed blocks"] = Row<ScannerEventStageTableData>(x => x.jewel_location[0] = 0),

        ["has no spot 'scanner3'"] = Row<CampaignMapObject13Data>(
            x => x.type = CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT, x => x.type == CAMPAIGN_MAP_OBJECT_TYPE_13.ENERGY_RESPONSE),
        ["no asset 'figure/nobody'"] = Actor(Gloamling, x => x.repository = "nobody"),
        ["no asset 'hero/nobody'"] = Actor(Linstock, x => x.icon = "nobody"),
        ["no asset 'item/spoon'"] = Item(15001110, x => x.icon = "spoon"),
        ["no asset 'skill/shrug'"] = Skill(StreetOfLamps, x => x.icon = "shrug"),
        ["no asset 'fx/kite'"] = Ground(KiteVolley, x => x.resources = "fx/kite"),

        ["lacks a brace"] = Row<ClientStringTableData>(x => x.value += " {0"),
        ["prologue's pictures must run"] = Row<CutInstallPrologueData>(x => x.index = 0),
        ["There is no place 18"] = Row<ContentOpenTableData>(
            x => (x.condition, x.condition_value) = (CONTENT_OPEN_CONDITION.CONTENT_ENTER, 18)),
        ["content_guide_detail has no row"] = Row<ContentGuideTableData>(x => x.detail_id = Nothing),
        ["cut_event_integration_1.3 has no row"] = Row<CutEventTable13Data>(x => x.event_id = Nothing),
        ["or it gives nothing"] = Row<MailboxTableData>(x => x.item_expire_date = ""),
    };

    public static TheoryData<string> Reasons => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Reasons))]
    public void A_broken_row_is_blamed_where_it_was_written(string reason)
    {
        var set = TableSet.Build(Content);
        var origin = set.OriginOf(Cases[reason](set));
        var problems = new ProblemList();

        TableCheck.Run(set, new CheckContext(Content, AssetStore.Current, problems));

        Assert.Contains(problems.Sorted, x => x.Reason.Contains(reason) && (x.File, x.Row) == (origin.File, origin.Row));
    }

    [Fact]
    public void A_forgotten_notice_of_the_lab_is_named()
    {
        using var copy = new DataFolder();
        var problems = new ProblemList();

        foreach (var source in TableSet.Sources(Content))
            SafeFile.WriteText(copy.PathOf(source.Path), source.Text.Replace("SYSMSG_ITEM_LOCK:", "MISLAID:"), WriteOptions.DoNotWaitForDisk);

        TableCheck.Run(TableSet.Build(new ContentSources(copy.Root)), new CheckContext(Content, AssetStore.Current, problems));

        Assert.Contains("SYSMSG_ITEM_LOCK", Assert.Single(problems.Sorted).Reason);
    }

    [Theory]
    [InlineData("cast/heroes/linstock.yaml", "area: line 6", "area: cone 6", "'cone' means nothing here")]
    [InlineData("cast/heroes/linstock.yaml", "burn: 15", "scorch: 15", "'scorch' is none of the effects")]
    [InlineData("cast/heroes/linstock.yaml", "damage: 260", "dammage: 260", "'dammage' means nothing here")]
    [InlineData("cast/heroes/linstock.yaml", "key: linstock", "key: wickett", "must be the file's name, 'linstock'")]
    [InlineData("cast/heroes/meadra.yaml", "id: 11010010", "id: 11010014", "linstock.yaml has this id already")]
    [InlineData("cast/monsters/lord_curfew.yaml", "cooldown: 14,", "cooldown: 14, when: self_below 50,", "can wait for a condition")]
    [InlineData("cast/monsters/lord_curfew.yaml", "speed: 3.2", "  - { name: Yawn, seconds: 1, range: 2 }\nspeed: 3.2", "share 4 places")]
    [InlineData("campaign/1_wickhollow.yaml", "1*2 / 6*1!", "1x2 / 6*1!", "'1x2' is no group of monsters")]
    [InlineData("campaign/1_wickhollow.yaml", "[wenna, aleyra]", "[wena, aleyra]", "no resource, item, hero or persona 'wena'")]
    [InlineData("data/settings.yaml", "init_dna:", "init_dnas:", "'init_dnas' means nothing here")]
    [InlineData("strings/tips.yaml", "LOADING_TIP_TEXT_INGAME_3:", "STAGE_STARCHECK_01:", "already has 'STAGE_STARCHECK_01'")]
    public void A_slip_in_a_source_is_blamed_on_its_line(string file, string right, string wrong, string reason)
    {
        using var copy = new DataFolder();

        foreach (var source in TableSet.Sources(Content))
        {
            var text = source == Content.File(file) ? source.Text.Replace(right, wrong) : source.Text;
            SafeFile.WriteText(copy.PathOf(source.Path), text, WriteOptions.DoNotWaitForDisk);
        }

        var problem = Assert.Throws<ContentException>(() => TableSet.Build(new ContentSources(copy.Root))).Problem;

        Assert.Equal(($"content/{file}", Content.File(file).RowOf(right)), (problem.File, problem.Row));
        Assert.Contains(reason, problem.Reason);
    }

    private static T Break<T>(T row, Action<T> change)
    {
        change(row);
        return row;
    }

    private static Func<TableSet, object> Then(Func<TableSet, object> cause, Func<TableSet, object> blamed) => set =>
    {
        cause(set);
        return blamed(set);
    };

    private static Func<TableSet, object> Row<T>(Action<T> change, Func<T, bool>? which = null)
        where T : class => set => Break(set.Rows<T>().First(which ?? (_ => true)), change);

    private static Func<TableSet, object> Actor(int id, Action<ActorBasicTableData> change) => Row(change, x => x.actor_id == id);

    private static Func<TableSet, object> Skill(int id, Action<SkillDataBasicTableData> change) => Row(change, x => x.id == id);

    private static Func<TableSet, object> Operation(int skill, Action<SingleOperationTableData> change) =>
        Row(change, x => x.parent_id == skill);

    private static Func<TableSet, object> Ground(int id, Action<SkillGroundObjectBasicTableData> change) => Row(change, x => x.id == id);

    private static Func<TableSet, object> Item(int id, Action<ItemData2TableData> change) => Row(change, x => x.id == id);

    private static Func<TableSet, object> Stage(string number, Action<CampaignStage13Data> change) => Row(change, x => x.title3 == number);

    private static Func<TableSet, object> Battle(int id, Action<CampaignStageBattleMap15Data> change) => Row(change, x => x.stage_id == id);
}
