namespace Kav.Data;

/// <summary>The counts on which rules, server, screens and content must agree, and which no table can change.</summary>
public static class Limits
{
    public const int SquadSize = 5;

    /// <summary>The most stars that one stage gives.</summary>
    public const int MostStars = 3;

    /// <summary>The most letters in the name of a player or a hero.</summary>
    public const int LongestName = 15;
}
