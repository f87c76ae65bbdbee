namespace Kav.Battle.Units;

/// <summary>The three kinds of model on the field.</summary>
public enum EntityType { None, Hero, Persona, Monster, Max }
