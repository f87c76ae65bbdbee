using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    private readonly Subject<CharacterEntity> _bossEntering = new();
    private readonly Subject<CharacterEntity> _bossEntered = new();
    private readonly Subject<CharacterEntity> _enlisted = new();
    private bool _isBossEntering;

    /// <summary>The server may make a stage a little harder or easier than its table says.</summary>
    public float monsterAtkMultiplier { get; set; } = 1;

    /// <summary>Everything stands still for the boss, for <see cref="BattleTimings.BossEntrance"/>.</summary>
    public Observable<CharacterEntity> BossEntering => _bossEntering;

    public Observable<CharacterEntity> BossEntered => _bossEntered;

    /// <summary>Fires with each unit that has just joined the field.</summary>
    public Observable<CharacterEntity> UnitEnlisted => _enlisted;

    /// <summary>Whether all units, present and coming, write down what their operations do, for developers to read.</summary>
    public bool TracesUnits
    {
        get;
        set
        {
            field = value;
            EntityList.ForEach(unit => unit.Trace = value ? unit.Trace ?? new OperationTrace() : null);
        }
    }

    private SceneObject modelRootTrans => field ??= new SceneObject("ModelRoot", Object);

    public CharacterEntity CreateMonster(int charId, int level, SideType sideType)
    {
        var data = ActorBasicDataContainer.CreateMonster(charId, level);
        var monster = LoadCharacter(EntityType.Monster, data.baseData.repository);

        monster.baseTableID = charId;
        monster.side = sideType;
        monster.SetStat(data, null);
        monster.ApplyAtkMultiplier(monsterAtkMultiplier);
        return Enlist(monster, "IsMonster");
    }

    /// <summary>Builds one of each kind beforehand, so that no wave has to load anything.</summary>
    public void PreloadAllMonsters()
    {
        foreach (var monsterId in allRuntimeSpawnList.Select(spawn => spawn.data.monster_id).Distinct())
            PreloadMonster(monsterId);
    }

    public void PreloadMonster(int monsterID) => DisposeEntity(CreateMonster(monsterID, 1, SideType.Enemy));

    public void MonsterPreSpawnIfNecessary() => allRuntimeSpawnList.ForEach(spawn => spawn.Prepare());

    /// <summary>Hands all enemies over to a cut scene.</summary>
    public void SetMonsterToActorAnimationMode() => TotalEnemyList.ForEach(static enemy => enemy.SetToActorAnimationMode());

    public void ResumeMonsterActorAnimationMode() => TotalEnemyList.ForEach(static enemy => enemy.ResumeActorAnimationMode());

    public void DisposeAllEntities()
    {
        while (EntityList.Count > 0)
            DisposeEntity(EntityList[0]);
    }

    public void DisposeEntity(CharacterEntity entity)
    {
        if (!EntityList.Remove(entity))
            return;

        entity.OnEntityDisposed();
        CharacterEntityManager.Instance.DisposeEntity(entity);
        CameraManager.Instance.SetObjectAboveDarkScreen(entity.Object, false);
        DisposePersona(entity.runtimePersona);

        // A hero's slot still points to it, so its object must not serve anyone else in this battle.
        if (entity.IsHero)
            entity.Object.SetActive(false);
        else
            PoolingManager.Instance.ReturnObject(entity.poolingObject);
    }

    public void DisposePersona(RuntimePersona? persona)
    {
        if (persona != null)
            PoolingManager.Instance.ReturnObject(persona.poolingObject);
    }

    internal async Task PlayBossEntrance(CharacterEntity boss)
    {
        CustomTimeManager.Instance.PushGlobalPause();
        CameraManager.Instance.FrameBoss(boss.Object, boss.baseDataContainer.baseData.camera);
        ClearTexts();
        boss.BeginEntrance();
        _isBossEntering = true;
        _bossEntering.OnNext(boss);

        await this.DelaySeconds(BattleTimings.BossEntrance, Clock.Stepped);

        CustomTimeManager.Instance.PopGlobalPause();
        _isBossEntering = false;

        // The boss is back in the pool by now, and the screens are on their way out.
        if (abortGame)
            return;

        boss.EndEntrance();
        CameraManager.Instance.ReturnToMainMode();
        _bossEntered.OnNext(boss);
    }

    private CharacterEntity LoadCharacter(EntityType type, string modelName)
    {
        var pooled = TakeModel(type, modelName);

        if (pooled.Object.Get<CharacterEntity>() is { } unit)
            CharacterEntityManager.Instance.AssignUID(unit);
        else
            unit = CharacterModel.MakeFighter(pooled);

        unit.Object.Name = $"{unit.uid}:{modelName}";
        return unit;
    }

    private RuntimePersona LoadPersona(string modelName)
    {
        var pooled = TakeModel(EntityType.Persona, modelName);
        var persona = pooled.Object.Get<RuntimePersona>() ?? CharacterModel.MakePersona(pooled);
        persona.Object.SetActive(true);
        return persona;
    }

    private PoolingObject TakeModel(EntityType type, string modelName)
    {
        var key = "fixed/" + AddressableKey.GetCharacterAddress(type, modelName).modelKey;
        return PoolingManager.Instance.Take(key, (PoolingType)type, modelRootTrans, () => CharacterModel.Build(type, modelName));
    }

    private CharacterEntity Enlist(CharacterEntity unit, string kindFlag)
    {
        unit.Object.SetActive(true);
        unit.animator.SetBool(kindFlag, true);
        unit.ReEnable();
        unit.Trace = TracesUnits ? new OperationTrace() : null;
        EntityList.Add(unit);

        // The boss's escort comes in the step of its entrance, and would hang frozen in the air throughout.
        if (_isBossEntering)
            unit.ShowBesideEntrance(false);

        _enlisted.OnNext(unit);
        return unit;
    }
}
