using System.Globalization;
using Kav.Battle.Rules;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Cast;

/// <summary>The basic and stat rows of heroes, personas and monsters, and through <see cref="SkillRows"/> what they can do.</summary>
internal sealed class ActorRows(TableSet set, YamlValue actor)
{
    private const int FullRate = 10000;

    private static readonly string[] Common = ["id", "key", "name", "element", "role", "voice", "portrait", "figure"];
    private static readonly string[] HeroKeys = [.. Common, "weapon", "sign", "auto", "passive", "trade", "about"];
    private static readonly string[] PersonaKeys = [.. Common, "skill", "about"];
    private static readonly string[] MonsterKeys =
        [.. Common, "weapon", "grade", "skills", "auto", "passive", "speed", "radius", "tainted", "later_names",
            "attack", "defence", "health", "heal", "accuracy", "evasion"];

    private readonly YamlValue _combat = set.Source("combat");
    private readonly SkillRows _skills = new(set, actor);

    private YamlValue Role => Named(_combat["roles"], actor["role"]);

    public static void Add(TableSet set)
    {
        foreach (var hero in Records(set, "heroes"))
            new ActorRows(set, hero.Only(HeroKeys)).AddHero();

        foreach (var persona in Records(set, "personas"))
            new ActorRows(set, persona.Only(PersonaKeys)).AddPersona();

        foreach (var monster in Records(set, "monsters"))
            new ActorRows(set, monster.Only(MonsterKeys)).AddMonster();
    }

    /// <summary>How many times its level-1 value a hero's or persona's stat is at a level.</summary>
    public static double Growth(TableSet set, int level)
    {
        var growth = set.Source("combat")["growth"];
        return 1 + growth["increase"].Double() / 100 * (level - 1) * (1 + growth["rate"].Double() / 100 * level / 2);
    }

    public static ELEMENT_TYPE_12 Element(string name, YamlValue where)
    {
        var names = ELEMENT_TYPE_UTIL.Elements.Select(element => element.Word()).ToList();

        return names.IndexOf(name) is >= 0 and var index
            ? ELEMENT_TYPE_UTIL.Elements[index]
            : throw where.Error($"The element must be {string.Join(" or ", names)}, not '{name}'.");
    }

    public static PERSONA_ROLE_TYPE_12 RoleOf(YamlValue role) =>
        role.Text() == "support" ? PERSONA_ROLE_TYPE_12.BUFF : role.Enum<PERSONA_ROLE_TYPE_12>();

    /// <summary>The entry of a catalogue that a value names.</summary>
    public static YamlValue Named(YamlValue catalogue, YamlValue name) => catalogue.Has(name.Text())
        ? catalogue[name.Text()]
        : throw name.Error($"{name} is none of the {catalogue.Key} in {catalogue.File}.");

    private static IEnumerable<YamlValue> Records(TableSet set, string folder)
    {
        var recordsById = new SortedDictionary<int, YamlValue>();

        foreach (var file in set.Content.Files($"cast/{folder}", "*.yaml"))
        {
            var (id, key) = (file.Yaml["id"], file.Yaml["key"]);

            if (key.Text() != file.Name)
                throw key.Error($"The key must be the file's name, '{file.Name}'.");

            if (!recordsById.TryAdd(id.Int(), file.Yaml))
                throw id.Error($"{recordsById[id.Int()].File} has this id already.");
        }

        return recordsById.Values;
    }

    private void AddHero()
    {
        var common = _combat["hero"];
        var row = Walker(common["speed"], common["radius"], common);

        row.weapon = actor["weapon"].Enum<HERO_WEAPON_TYPE_12>();
        row.aggro_weight = Role["aggro"].Int();
        row.normal_attack = _skills.AddAttacks(Named(_combat["weapons"], actor["weapon"]).Items, cooldownSkills: []);
        row.auto_skill = _skills.AddAutoSkill(actor["auto"]);
        row.passive_skill = [_skills.AddPassive(actor["passive"], SKILL_DATA_CATEGORY_TYPE.hero_skill)];

        set.Add(actor, row, "hero_basic");
        set.Add(actor, Stats(name => Role[name].Double(), _combat["growth"]["increase"], FullRate), "hero_stat");
    }

    // Speed, size, sight and recovery stay 0: a persona's columns are added to its hero's.
    private void AddPersona()
    {
        var row = Identity();
        var share = _combat["persona"]["share"].Double() / 100;

        row.equip_item = [Ids.ShadeGroup(row.element)];
        row.active_skill = [_skills.AddPersonaSkill(actor["skill"])];
        row.passive_skill = [_skills.AddPassive(Role["passive"], SKILL_DATA_CATEGORY_TYPE.persona_skill)];

        set.Add(actor, row, "persona_basic");
        set.Add(actor, Stats(name => Role[name].Double() * share, _combat["growth"]["increase"], recovery: 0), "persona_stat");
    }

    private void AddMonster()
    {
        var attacks = _skills.AddAttacks(
            actor["grade"].Text() == "trap" ? [] : Named(_combat["weapons"], actor["weapon"]).Items, actor["skills"].Items);

        var auto = actor.Has("auto") ? _skills.AddAutoSkill(actor["auto"]) : 0;
        int[] passives = actor.Has("passive") ? [_skills.AddPassive(actor["passive"], SKILL_DATA_CATEGORY_TYPE.monster_skill)] : [];

        AddMonster(actor["id"].Int(), actor["name"].Text(), attacks, auto, passives);

        foreach (var name in actor["later_names"].Members)
            AddMonster(int.Parse(name.Key, CultureInfo.InvariantCulture), name.Text(), attacks, auto, passives);
    }

    private void AddMonster(int id, string name, int[] attacks, int auto, int[] passives)
    {
        var common = _combat["monster"];
        var grade = Named(_combat["grades"], actor["grade"]);
        var row = Walker(actor["speed"], actor["radius"], common);

        (row.actor_id, row.name) = (id, name);
        (row.normal_attack, row.auto_skill, row.passive_skill) = (attacks, auto, passives);

        row.is_trap = row.immovable = row.rotation_fixed = grade.Key == "trap";
        row.is_tainted = actor["tainted"].Bool(false);
        row.immune = grade["immune"].Int(0);
        row.camera = grade["camera"].Enum<SPAWN_CAMERA_TYPE_12>(SPAWN_CAMERA_TYPE_12.Normal);
        row.aggro_weight = common["aggro"].Int();
        row.grade = grade.Key switch
        {
            "veteran" => MONSTER_GRADE_TYPE_12.RNORMAL,
            "champion" => MONSTER_GRADE_TYPE_12.NAMED,
            "trap" => MONSTER_GRADE_TYPE_12.NORMAL,
            _ => actor["grade"].Enum<MONSTER_GRADE_TYPE_12>(),
        };

        set.Add(actor, row, "monster_basic");

        var stats = Stats(Stat, _combat["growth"]["monster_increase"], FullRate);
        stats.actor_id = id;
        set.Add(actor, stats, "monster_stat");

        // A monster's own record gives its stats in percent of its grade's.
        double Stat(string name) => (grade.Has(name) ? grade : common)[name].Double() * actor[name].Double(100) / 100;
    }

    private ActorBasicTableData Identity() => new()
    {
        actor_id = actor["id"].Int(),
        name = actor["name"].Text(),
        element = Element(actor["element"].Text(), actor["element"]),
        role = RoleOf(actor["role"]),
        scale = FullRate,
        repository = actor["key"].Text(),
        icon = actor["key"].Text(),
        spine = actor["key"].Text(),
        victory = actor["key"].Text(),
    };

    private ActorBasicTableData Walker(YamlValue speed, YamlValue radius, YamlValue common)
    {
        var row = Identity();

        row.move_phy_spd = row.grp_move_phy_spd = speed.Float();
        row.move_ani_spd = row.grp_move_ani_spd = row.atk_ani_spd = 1;
        row.collider_radius = Centimetres(radius.Double());
        row.target_sc = common["sight"].Int();
        row.dying_time = Milliseconds(common["dying"].Double());

        return row;
    }

    private ActorStatTableData Stats(Func<string, double> atLevelOne, YamlValue increase, int recovery)
    {
        var row = new ActorStatTableData { actor_id = actor["id"].Int(), recovery = recovery };

        (row.atk_power, row.atk_increase, row.atk_rate) = Growing("attack");
        (row.def_power, row.def_increase, row.def_rate) = Growing("defence");
        (row.max_hp, row.max_hp_increase, row.max_hp_rate) = Growing("health");
        (row.heal_power, row.heal_increase, row.heal_rate) = Growing("heal");
        (row.acc_power, row.acc_increase, row.acc_rate) = Growing("accuracy");
        (row.eva_power, row.eva_increase, row.eva_rate) = Growing("evasion");

        return row;

        (float, float, float) Growing(string stat) =>
            ((float)atLevelOne(stat), (float)(atLevelOne(stat) * increase.Double() / 100), Rate(_combat["growth"]["rate"].Double()));
    }
}
