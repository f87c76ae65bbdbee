namespace Kav.UserData;

/// <summary>What a persona and a hero make of each other, by their signs and their roles: six factors in ten-thousandths.</summary>
public static class Synergy
{
    public const int StatCount = 6;
    public const int SignCount = 12;

    private const int One = 10000;

    /// <summary>The factors of a persona without a hero.</summary>
    public static int[] Neutral() => [.. Enumerable.Repeat(One, StatCount)];

    /// <summary>The factors that a server has told, over those that are held: it may leave some out, and none is ever 0.</summary>
    public static int[] Told(int[]? told, int[] held) =>
        [.. held.Select((factor, stat) => told?.ElementAtOrDefault(stat) is > 0 and var value ? value : factor)];

    public static int[] Of(int personaId, int personaZodiac, int heroId, int heroZodiac) =>
        [.. GetZodiacBuffInfo(personaZodiac, heroZodiac).Zip(GetRoleBuffInfo(personaId, heroId), (sign, role) => sign * role / One)];

    public static int[] GetZodiacBuffInfo(int personaZodiac, int heroZodiac) =>
        Tables.ZodiacRelationTable[Sign(heroZodiac)] is { } relation
        && Tables.ZodiacLevelTable[relation.match_data[Sign(personaZodiac)]] is { } level
            ? [.. level.buff_data]
            : Neutral();

    public static int[] GetRoleBuffInfo(int personaId, int heroId) =>
        Tables.HeroBasicTable[heroId] is { } hero
        && Tables.PersonaBasicTable[personaId] is { } persona
        && Tables.ClassRelationTable[(int)hero.role] is { } relation
        && Tables.ClassLevelTable[relation.match_data.ElementAtOrDefault((int)persona.role)] is { } level
            ? [.. level.buff_data]
            : Neutral();

    private static int Sign(int zodiac) => zodiac is >= 1 and <= SignCount ? zodiac : 1;
}
