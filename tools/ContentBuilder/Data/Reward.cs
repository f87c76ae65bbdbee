/*
 * Reads the short texts for gifts and prices into a type, an id and a count. Read takes the text
 * from a source value, Parse splits off the count, and Of looks the name up, first among the fixed
 * resources and then in the set's items, heroes and personas. The lookup sees only rows added so
 * far, so callers must run after the rows they name.
 */
namespace ContentBuilder.Data;

/// <summary>Something given or asked for, written as "100 fuel", "4 etch_disk" or "wenna".</summary>
internal readonly record struct Reward(USER_RESOURCE_TYPE_12 Type, int Id, int Count)
{
    private static readonly Dictionary<string, USER_RESOURCE_TYPE_12> Resources = new()
    {
        ["minerals"] = USER_RESOURCE_TYPE_12.Minerals,
        ["fuel"] = USER_RESOURCE_TYPE_12.Fuels,
        ["books"] = USER_RESOURCE_TYPE_12.SkillBooks,
        ["gear_boxes"] = USER_RESOURCE_TYPE_12.EquipBoxes,
        ["soul_pieces"] = USER_RESOURCE_TYPE_12.SpecialPieces,
        ["dna"] = USER_RESOURCE_TYPE_12.DNAs,
    };

    public int TypeNumber => (int)Type;

    public static Reward Read(TableSet set, YamlValue source) => Parse(set, source.Text(), source);

    /// <summary>
    /// A name alone counts as one, so "wenna" equals "1 wenna". More than two words, or a first
    /// word that is not a whole number, is an error.
    /// </summary>
    public static Reward Parse(TableSet set, string text, YamlValue where) => text.Split(' ') switch
    {
        [var name] => Of(set, name, 1, where),
        [var count, var name] when int.TryParse(count, out var number) => Of(set, name, number, where),
        _ => throw where.Error($"'{text}' must be a number and a name."),
    };

    public static Reward Of(TableSet set, string name, int count, YamlValue where)
    {
        // Resources come first, so an item of the same name could not be reached. Their id is 0,
        // by which the shop recognizes them.
        if (Resources.TryGetValue(name, out var resource))
            return new(resource, 0, count);

        // The first of a gear's rows is its lowest level.
        if (set.Rows<ItemData2TableData>().FirstOrDefault(row => row.icon == name) is { } item)
            return Of(item, count);

        if (set.Rows<ActorBasicTableData>("hero_basic").FirstOrDefault(row => row.repository == name) is { } hero)
            return new(USER_RESOURCE_TYPE_12.Hero, hero.actor_id, count);

        // A persona's name stands for its pieces, so the count is a number of pieces, while a
        // hero's name gives the hero.
        if (set.Rows<ActorBasicTableData>("persona_basic").FirstOrDefault(row => row.repository == name) is { } persona)
            return new(USER_RESOURCE_TYPE_12.PersonaPieces, persona.actor_id, count);

        throw where.Error($"There is no resource, item, hero or persona '{name}'.");
    }

    /// <summary>
    /// Whatever is neither gear nor a shade counts as material, loot boxes included.
    /// </summary>
    public static Reward Of(ItemData2TableData item, int count) => (ITEM_PROPERTY_TYPE)item.item_type switch
    {
        ITEM_PROPERTY_TYPE.GEARS => new(USER_RESOURCE_TYPE_12.HeroGear, item.id, count),
        ITEM_PROPERTY_TYPE.PERSONA => new(USER_RESOURCE_TYPE_12.PersonaGear, item.id, count),
        _ => new(USER_RESOURCE_TYPE_12.MaterialItem, item.id, count),
    };

    /// <summary>
    /// LootRows later searches these rows for heroes, to leave those out of the fabricator's draw.
    /// </summary>
    public CampaignStageReward13Data ForStage(int stageId, CAMPAIGN_REWARD_CATEGORY_13 category, int seq) =>
        new() { stage_id = stageId, category = category, seq = seq, reward_type = Type, reward_uid = Id, qty = Count };
}
