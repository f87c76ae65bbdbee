using System.Diagnostics.CodeAnalysis;
using Kav.Battle.Scene;

namespace Kav.Battle.Units;

/// <summary>Numbers the units of a battle. Whoever keeps a number in place of a unit simply finds nobody once the unit has left.</summary>
public sealed class CharacterEntityManager : Component
{
    private readonly Dictionary<uint, CharacterEntity> entityDic = [];

    public static CharacterEntityManager Instance => BattleService<CharacterEntityManager>.Instance!;

    public int Count => entityDic.Count;

    public Dictionary<uint, CharacterEntity>.KeyCollection Keys => entityDic.Keys;

    public Dictionary<uint, CharacterEntity>.ValueCollection Values => entityDic.Values;

    public CharacterEntity? this[uint uid] => entityDic.GetValueOrDefault(uid);

    public bool ContainsKey(uint uid) => entityDic.ContainsKey(uid);

    public bool TryGetValue(uint uid, [MaybeNullWhen(false)] out CharacterEntity unit) => entityDic.TryGetValue(uid, out unit);

    public Dictionary<uint, CharacterEntity>.Enumerator GetEnumerator() => entityDic.GetEnumerator();

    public CharacterEntity CreateEntityComponent(SceneObject model)
    {
        var entity = model.Add<CharacterEntity>();
        AssignUID(entity);
        return entity;
    }

    public void AssignUID(CharacterEntity entity)
    {
        entity.uid = ++GameLoop.Current.Service<Numbering>().Last;
        entityDic.Add(entity.uid, entity);
    }

    public void DisposeEntity(CharacterEntity entity) => entityDic.Remove(entity.uid);

    protected override void OnCreated() => BattleService<CharacterEntityManager>.Instance = this;

    /// <summary>Outlives the battles, so that no number is ever given twice.</summary>
    private sealed class Numbering
    {
        public uint Last;
    }
}
