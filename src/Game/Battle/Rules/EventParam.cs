namespace Kav.Battle.Rules;

/// <summary>What an event on a clip carries. Read once and shared by all who play the clip, so nobody changes one.</summary>
public abstract record EventParam;
