namespace ContentBuilder.Data;

/// <summary>The ids that follow from others. Saves hold them, so none depends on the order or number of rows.</summary>
internal static class Ids
{
    public const int AllyTeam = 10;

    public const int AutoSlot = 5;
    public const int PersonaSlot = 6;
    public const int PassiveSlot = 7;

    public static int Monster(int number) => 13010000 + number;

    public static int SkillGroup(int actorId, int slot) => actorId * 100 + slot * 10;

    /// <summary>A skill's id with room for one more digit: of its actor it keeps the kind and the last four places.</summary>
    public static int Effect(int skillId, int index) => (skillId / 100_000_000 % 10 * 1_000_000 + skillId % 1_000_000) * 10 + index;

    public static int GearGroup(ITEM_MOUNT_CATEGORY_TYPE category, int grade) => 15000010 + (int)category * 1000 + grade * 100;

    public static int ShadeGroup(ELEMENT_TYPE_12 element) => 16000010 + (int)element * 100;

    public static int Echo(int personaId) => 19890000 + personaId % 10000;

    public static int MapObject(int planetNumber, int block) => 87110000 + planetNumber * 1000 + block;
}
