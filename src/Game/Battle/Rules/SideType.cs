namespace Kav.Battle.Rules;

/// <summary>Whom a unit fights for: the team number of its spawn row.</summary>
public enum SideType
{
    Enemy = 0,
    Ally = 10,
}
