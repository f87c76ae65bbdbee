using Kav.Battle.Rules;

namespace Kav.Features.Lab.Rules;

/// <summary>The orders in which the lab lists heroes and personas. Each is a view that sorts anew whenever it is walked.</summary>
public static class LabOrder
{
    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>Strongest first, a linked persona counted; then by level; then as they came.</summary>
    public static IOrderedEnumerable<CUserHeroVO> Heroes() =>
        User.UserHeroes.OrderByDescending(hero => hero.GetPower()).ThenByDescending(hero => hero.Level);

    public static IOrderedEnumerable<CUserPersonaVO> Personas() =>
        User.UserPersonas.OrderByDescending(persona => persona.GetPower()).ThenByDescending(persona => persona.Level);

    public static IEnumerable<long> Indexes(this IEnumerable<CUserHeroVO> heroes) => heroes.Select(hero => hero.HeroIdx);

    public static IEnumerable<long> Indexes(this IEnumerable<CUserPersonaVO> personas) => personas.Select(persona => persona.PersonaIdx);

    /// <summary>The indexes of all heroes or all personas, highest level first.</summary>
    public static IEnumerable<long> ByLevel(ACTOR_TYPE kind) => kind == ACTOR_TYPE.HERO
        ? User.UserHeroes.OrderByDescending(hero => hero.Level).Indexes()
        : User.UserPersonas.OrderByDescending(persona => persona.Level).Indexes();
}

/// <summary>A list of actors as it stood at one moment, stepped through in a circle: growing moves nobody's place in it.</summary>
public sealed class ActorRing
{
    private readonly long[] _indexes;

    /// <param name="start">An index that the list lacks counts as its first.</param>
    public ActorRing(IEnumerable<long> indexes, long start)
    {
        _indexes = [.. indexes];
        Position = Math.Max(Array.IndexOf(_indexes, start), 0);
    }

    /// <summary>Counted from 0.</summary>
    public int Position { get; private set; }

    public int Count => _indexes.Length;

    /// <summary>The index of the present actor; 0 in an empty list.</summary>
    public long Current => _indexes.ElementAtOrDefault(Position);

    /// <summary>Moves by 1 or -1, and answers the index there.</summary>
    public long Step(int direction)
    {
        if (Count > 0)
            Position = (Position + direction + Count) % Count;

        return Current;
    }
}
