/*
 * Fills the item table and the tables that hang on it: plural names, shade stats and shade upgrade
 * costs. Materials come first because the shades' essences and prisms are looked up by Reward.Read
 * among items already added. Echoes are made from one shared text for each persona, so the
 * persona_basic rows must exist by then. Loot boxes appear here only as items; LootRows adds what
 * they hold.
 */
using ContentBuilder.Data.Cast;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Economy;

/// <summary>Materials, Echoes, loot boxes as items, and the personas' shades.</summary>
internal static class ItemRows
{
    private const int StackSize = 9999;

    public static void Add(TableSet set)
    {
        var items = set.Source("items");

        foreach (var material in items["materials"].Items)
        {
            var row = Stackable(material["id"].Int(), material);

            set.Add(material, row);
            // A material without a plural of its own uses its plain name.
            set.Add(material, NameOfMany(row.id, material["many"].Text(row.name)));
        }

        foreach (var persona in set.Rows<ActorBasicTableData>("persona_basic"))
        {
            var echo = Stackable(Ids.Echo(persona.actor_id), items["echo"]);

            // The shared echo text is a format string, and the persona's name goes into its {0}.
            echo.name = string.Format(echo.name, persona.name);
            echo.description = string.Format(echo.description, persona.name);
            echo.icon = $"echo_{persona.repository}";
            set.Add(set.OriginOf(persona), echo);
            set.Add(set.OriginOf(persona), NameOfMany(echo.id, string.Format(items["echo"]["many"].Text(), persona.name)));
        }

        foreach (var box in set.Source("loot")["boxes"].Items)
            set.Add(box, Stackable(box["id"].Int(), box, ITEM_MOUNT_CATEGORY_TYPE.ITEMLOOTBOX));

        GearRows.Add(set, items["gear"]);

        foreach (var shade in items["shades"]["elements"].Members)
            AddShade(set, shade, items["shades"]);
    }

    private static ClientStringTableData NameOfMany(int id, string name) => new() { key = $"ITEM_MANY_{id}", value = name };

    /// <summary>
    /// These items have no grades to climb, so each is a group of its own. The icon is made from
    /// the name, and Reward.Of finds items by icon, so renaming an item changes the word that gifts
    /// and prices must use.
    /// </summary>
    private static ItemData2TableData Stackable(int id, YamlValue source, ITEM_MOUNT_CATEGORY_TYPE category = default) => new()
    {
        id = id,
        group_id = id,
        name = source["name"].Text(),
        description = source["about"].Text(),
        item_type = (int)ITEM_PROPERTY_TYPE.ETC,
        category = category,
        grade = source["grade"].Enum<ITEM_GRADE_TYPE>(),
        level = 1,
        stack = StackSize,
        icon = KeyOf(source["name"].Text()),
    };

    private static void AddShade(TableSet set, YamlValue shade, YamlValue common)
    {
        var group = Ids.ShadeGroup(ActorRows.Element(shade.Key, shade));

        foreach (var (index, line) in common["lines"].Items.Index())
        {
            // The grades of a shade take consecutive ids from the group's own: element 2 has group
            // 16000210, and its third grade is 16000212.
            var (id, grade) = (group + index, index + 1);
            // The costs are matched to grades by position. Past the end of the list the cost is
            // null, which marks a grade that can't be raised: it gets grade_up_id 0 and no upgrade
            // row.
            var cost = common["next_grade"].Items.ElementAtOrDefault(index);

            set.Add(shade, new ItemData2TableData
            {
                id = id,
                group_id = group,
                name = shade["name"].Text(),
                description = shade["about"].Text(),
                item_type = (int)ITEM_PROPERTY_TYPE.PERSONA,
                grade = (ITEM_GRADE_TYPE)grade,
                level = 1,
                combat_power = common["power"].At(grade),
                grade_up_id = cost is null ? 0 : id,
                stack = 1,
                icon = KeyOf(shade["name"].Text()),
            });

            // Grade 1 holds the main stat, open from the start. Each later line is an additional
            // stat that waits for the item to reach its grade.
            set.Add(line, new ItemPersonaStatOperationTableData
            {
                id = id,
                group_id = group,
                option = grade == 1 ? ITEM_OPTION.MAIN : ITEM_OPTION.ADDITIONAL,
                open_condition = grade == 1 ? ITEM_OPEN_CONDITION.NONE : ITEM_OPEN_CONDITION.ITEM_GRADE,
                open_value = grade,
                index = grade - 1,
                function_factor = line.Text(),
                stat = Rate(common["percent"].Double()),
            });

            if (cost is null)
                continue;

            var prisms = Reward.Read(set, cost["prisms"]);

            // The row has the id of the shade being raised, the same that grade_up_id holds. The
            // essence's kind comes from the shade but its amount from the shared cost, while
            // prisms give both.
            set.Add(cost, new ItemGradeUpTableData
            {
                id = id,
                charge_item_1 = Reward.Read(set, shade["essence"]).Id,
                charge_value_1 = cost["essence"].Int(),
                charge_item_2 = prisms.Id,
                charge_value_2 = prisms.Count,
            });
        }
    }
}
