namespace ContentBuilder.Data.Rules;

/// <summary>Texts that the lab and the cargo show as "Not found key" when they are missing, without logging anything.</summary>
internal sealed class NoticeRules : TableRules
{
    private static readonly string[] Keys =
    [
        "SYSMSG_EQUIPMENT_MAXGRADE", "SYSMSG_EQUIPMENT_DONT_LEVELUP", "SYSMSG_HERO_DONT_LEVELUP", "SYSMSG_HERO_DONT_RANKUP",
        "SYSMSG_PERSONA_DONT_LEVELUP", "SYSMSG_PERSONA_DONT_RANKUP", "SYSMSG_SKILL_DONT_LEVELUP", "SYSMSG_SKILL_MAXLEVEL",
        "SYSMSG_ITEM_LOCK", "SYSMSG_ITEM_UNLOCK", "SYSMSG_SOULDIVE_ALREADY_EQUIP", "SYSMSG_SOULDIVE_NOHAVE_ELEMENT_PERSONA",
        "SYSMSG_LOOTBOX_ITEM_DONT_OPEN_NOT_SELECT_REWARD_ITEM", "SYSMSG_LOOTBOX_ITEM_DONT_OPEN_NOT_ENOUGH_PAYMENT",
        "DECOMPOSITION_DESC_TEXT", "SCAN_BET_INCREASE_DESC1",
        "COMMON_ELEMENT_FIRE", "COMMON_ELEMENT_WATER", "COMMON_ELEMENT_WIND", "COMMON_ELEMENT_LIGHT", "COMMON_ELEMENT_DARK",
        "COMMON_LEVEL_TEXT", "COMMON_COMBATPOWER_2LINE_TEXT", "COMMON_NAME_TEXT", "COMMON_MOSTRECENT_2LINE_TEXT", "COMMON_GRADE_TEXT",
        .. Enum.GetValues<ZODIAC_TYPE>().Where(sign => sign != ZODIAC_TYPE.INVALID).Select(sign => $"COMMON_ZODIAC_NAME_{sign}"),
    ];

    protected override void Check()
    {
        // A text that is not there has no row to be blamed, so the settings stand in for it.
        foreach (var key in Keys)
            Require(Set.Has("client_string", key), Set.Config, $"The lab or the cargo shows the text {key}, which no file in strings has.");
    }
}
