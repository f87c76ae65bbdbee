namespace Kav.Battle.Rules;

/// <summary>Which tables a fighter's rows stand in.</summary>
public enum ACTOR_TYPE { NONE, HERO, PERSONA, MONSTER }
