namespace Kav.Battle.Rules;

/// <summary>What a beaten squad lacks, told from its levels.</summary>
public static class DefeatAdvice
{
    /// <summary>Levels closer together than this count as raised together.</summary>
    public const int UnevenLevels = 4;

    /// <summary>Whether a persona is far behind its hero although its next level costs minerals only.</summary>
    public static bool IsPersonaSlow(int heroLevel, int personaLevel) =>
        heroLevel - personaLevel >= UnevenLevels && Tables.PersonaLevelUpTable[personaLevel] is { rank_up_link: 0 };
}
