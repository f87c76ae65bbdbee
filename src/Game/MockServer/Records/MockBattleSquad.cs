namespace Kav.MockServer.Records;

/// <summary>A squad as it was when it scored.</summary>
public sealed class MockBattleSquad
{
    public MockActorStat[] actor_list = [];
    public int battle_score;
    public string stage_no = "";

    public bool HasSameActors(MockBattleSquad other) =>
        actor_list.Length == other.actor_list.Length && actor_list.Zip(other.actor_list).All(pair => pair.First.IsSameAs(pair.Second));

    public CBattleSquadPacket ToPacket() =>
        new() { actor_pair_list = [.. actor_list.Select(actor => actor.ToPacket())], battle_score = battle_score, stage_no = stage_no };
}

/// <summary>One slot of a recorded squad; an empty slot keeps its zeros.</summary>
public sealed class MockActorStat
{
    public long hero_idx;
    public int hero_level;
    public int[]? hero_gear_id;
    public long persona_idx;
    public int persona_level;
    public int persona_skill_id;
    public int persona_gear_id;

    public bool IsSameAs(MockActorStat other) =>
        (hero_idx, hero_level, persona_idx, persona_level) == (other.hero_idx, other.hero_level, other.persona_idx, other.persona_level)
        && (persona_skill_id, persona_gear_id) == (other.persona_skill_id, other.persona_gear_id)
        && hero_gear_id.AsSpan().SequenceEqual(other.hero_gear_id);

    public CActorPairPacket? ToPacket() => hero_idx == 0
        ? null
        : new() { hero_idx = hero_idx, hero_level = hero_level, persona_idx = persona_idx, persona_level = persona_level };
}
