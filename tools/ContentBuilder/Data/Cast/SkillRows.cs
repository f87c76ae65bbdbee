using Kav.Battle.Rules;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Cast;

/// <summary>The skill rows of one actor. Each method answers the ids that the actor's own row lists.</summary>
internal sealed class SkillRows(TableSet set, YamlValue actor)
{
    /// <summary>The places for normal attacks, which a monster's skills are as well.</summary>
    public const int MostAttacks = Ids.AutoSlot - 1;

    private readonly YamlValue _combat = set.Source("combat");

    private bool IsMonster => actor.Has("grade");

    private ELEMENT_TYPE_12 Element => ActorRows.Element(actor["element"].Text(), actor["element"]);

    private HERO_WEAPON_TYPE_12 Weapon => actor["weapon"].Enum<HERO_WEAPON_TYPE_12>();

    public int[] AddAttacks(IReadOnlyList<YamlValue> inTurn, IReadOnlyList<YamlValue> cooldownSkills) =>
    [
        .. inTurn.Concat(cooldownSkills).Select((source, slot) =>
        {
            if (slot == MostAttacks)
                throw source.Error($"Its weapon's {inTurn.Count} attacks and its skills share {MostAttacks} places, and this is one more.");

            var move = new Move(WaitingForNothing(source), _combat);
            var row = Active(move, slot, IsMonster ? SKILL_DATA_CATEGORY_TYPE.monster_skill : SKILL_DATA_CATEGORY_TYPE.normal_skill);
            var warns = slot >= inTurn.Count && inTurn.Count > 0;

            // A fighter with any attack in turn would never come to those on a cooldown.
            row.default_skill = cooldownSkills.Count > 0 ? SKILL_DATA_DEFAULT_SKILL_TYPE.default2 : SKILL_DATA_DEFAULT_SKILL_TYPE.default1;
            row.is_monster_indicator = warns && row.indicator != SKILL_DATA_AREA_TYPE.none;
            row.icon = IsMonster ? "" : actor["weapon"].Text();

            return Finish(move, row, warns ? _combat["monster"]["warning"].Double() : 0);
        }),
    ];

    public int AddAutoSkill(YamlValue source)
    {
        var move = new Move(source, _combat);
        var row = Active(move, Ids.AutoSlot, SKILL_DATA_CATEGORY_TYPE.auto_skill);

        row.cool_time = Milliseconds(source["cooldown"].Double(_combat["hero"]["cooldown"].Double()));
        return Finish(move, row);
    }

    public int AddPersonaSkill(YamlValue source)
    {
        var common = _combat["persona"];
        var costs = common["next_level"].Items;

        for (var level = 1; level <= costs.Count + 1; level++)
        {
            var move = new Move(WaitingForNothing(source), _combat, strength: 1 + common["gain_per_level"].Double() / 100 * (level - 1));
            var row = Active(move, Ids.PersonaSlot, SKILL_DATA_CATEGORY_TYPE.persona_skill, level, common["seconds"].Double());
            var cost = costs.ElementAtOrDefault(level - 1);

            row.cool_time = Milliseconds(source["cooldown"].Double(common["cooldown"].Double()));
            row.skill_action = SKILL_DATA_ACTION_TYPE.user_action;
            row.user_action = true;
            row.mineral = cost?["minerals"].Int() ?? 0;
            row.charge_item = USER_RESOURCE_TYPE_12.SkillBooks;
            row.charge_item_value = cost?["books"].Int() ?? 0;

            // The player aims by the shape, so a skill for the squad needs one too.
            if (move.Area is null)
                Show(row, Area.Circle(_combat["shapes"]["squad"].Double()));

            Finish(move, row);
        }

        return Ids.SkillGroup(actor["id"].Int(), Ids.PersonaSlot) + 1;
    }

    public int AddPassive(YamlValue source, SKILL_DATA_CATEGORY_TYPE category)
    {
        var move = new Move(source, _combat);
        var row = Basic(move, Ids.PassiveSlot, category, level: 1);

        row.skill = SKILL_DATA_TYPE.Passive;
        row.description = SkillWords.Passive(move, _combat["words"]);
        row.icon = source["look"].Text("passive");

        set.Add(source, row);
        new OperationRows(set, move, row, actor["element"].Text()).AddLasting();
        return row.id;
    }

    private SkillDataBasicTableData Basic(Move move, int slot, SKILL_DATA_CATEGORY_TYPE category, int level)
    {
        var group = Ids.SkillGroup(actor["id"].Int(), slot);
        var conditional = move.Source.Has("when");

        if (conditional)
            set.Add(move.Source["when"], Condition(group + level, new Phrase(move.Source["when"])));

        return new SkillDataBasicTableData
        {
            id = group + level,
            group_id = group,
            level = level,
            name = move.Name,
            category = category,
            usable_condition = conditional ? SKILL_DATA_USABLE_CONDITION_TYPE.conditional : SKILL_DATA_USABLE_CONDITION_TYPE.always,
            usable_condition_id = conditional ? group + level : 0,
            skill_action = SKILL_DATA_ACTION_TYPE.auto,
            target = SKILL_DATA_TARGET_TYPE.self,
        };
    }

    private SkillDataBasicTableData Active(Move move, int slot, SKILL_DATA_CATEGORY_TYPE category, int level = 1, double? seconds = null)
    {
        var source = move.Source;
        var row = Basic(move, slot, category, level);

        row.skill = SKILL_DATA_TYPE.Active;
        row.description = SkillWords.Active(move, _combat["words"]);
        row.icon = IsMonster ? "" : move.Key;
        row.resource = $"{source["seconds"].Double(seconds)}";
        row.cool_time = Milliseconds(source["cooldown"].Double(0));
        row.max_cast_distance = Centimetres(source["range"].Double(move.Damage > 0 ? null : 0));
        row.target_order = Order(new Phrase(source["aim"]));

        if (move.Damage > 0 || move.AimsAtAlly)
            row.target = move.AimsAtAlly ? SKILL_DATA_TARGET_TYPE.party_target : SKILL_DATA_TARGET_TYPE.enemy_target;

        if (move.Area is { IsSpot: false } area && !source.Has("shot"))
            Show(row, area);

        return row;
    }

    private int Finish(Move move, SkillDataBasicTableData row, double warning = 0)
    {
        row.hit_count = new OperationRows(set, move, row, actor["element"].Text()).AddHits(warning);

        set.Add(move.Source, row);
        set.Add(move.Source, new SkillOperationValueTableData
        {
            id = row.id,
            group_id = row.group_id,
            Level = row.level,
            operation_value = Rate(move.Damage * move.Hits),
        });

        return row.id;
    }

    private static YamlValue WaitingForNothing(YamlValue source) => source.Has("when")
        ? throw source["when"].Error("Only the auto and the passive skill can wait for a condition.")
        : source;

    private static void Show(SkillDataBasicTableData row, Area area)
    {
        row.indicator = area.Shape;
        row.indicator_scale = area.Scale;
    }

    private static SKILL_DATA_TARGET_ORDER_TYPE Order(Phrase aim) => aim.Verb switch
    {
        "" => SKILL_DATA_TARGET_ORDER_TYPE.none,
        "weakest" or "weakest_ally" => SKILL_DATA_TARGET_ORDER_TYPE.hpLow,
        "farthest" => SKILL_DATA_TARGET_ORDER_TYPE.farthest,
        "anyone" => SKILL_DATA_TARGET_ORDER_TYPE.random,
        _ => throw aim.Unknown("weakest, weakest_ally, farthest, anyone"),
    };

    private UsableConditionTableData Condition(int id, Phrase when) => new()
    {
        id = id,
        condition_value = when.Int(1),
        observation_range = Centimetres(_combat["shapes"][when.Verb == "foes_near" ? "near" : "squad"].Double()),
        condition = when.Verb switch
        {
            "self_below" => USABLE_CONDITION_TYPE.self_hp_rate,
            "ally_below" => USABLE_CONDITION_TYPE.party_hprate,
            "foes_near" => USABLE_CONDITION_TYPE.enemy_count,
            "same_element" => USABLE_CONDITION_TYPE.fire_more + Element.Index(),
            "same_weapon" => USABLE_CONDITION_TYPE.weapon_more_sword + (Weapon - HERO_WEAPON_TYPE_12.SWORD),
            _ => throw when.Unknown("self_below, ally_below, foes_near, same_element, same_weapon"),
        },
    };
}
