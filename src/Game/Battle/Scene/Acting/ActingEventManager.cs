using Kav.Battle.Units;
using Kav.Battle.Units.Looks;
using Kav.Framework.Components;

namespace Kav.Battle.Scene.Acting;

/// <summary>Stages what happens on the field behind a comic: cameras change, and actors come, play clips and go.</summary>
/// <remarks>A cancelled token is no error here: waits end at once, and each step jumps to the state that it would have left.</remarks>
public sealed partial class ActingEventManager : Component
{
    private readonly Dictionary<int, AnimClipPlayer> spawnedDic = [];

    /// <summary>The first use in a scene makes it.</summary>
    public static ActingEventManager Instance =>
        BattleService<ActingEventManager>.Instance ??= new SceneObject(nameof(ActingEventManager)).Add<ActingEventManager>();

    public bool HasActors => spawnedDic.Count > 0;

    /// <summary>The comic that has the actors now.</summary>
    public ActingPump? Playing { get; set; }

    /// <summary>Breaks off the comic that plays, if one does, and clears its actors away.</summary>
    public async Task EndPlaying()
    {
        while (Playing is { } comic)
        {
            comic.BreakOff();
            await this.Until(() => Playing != comic);
            ClearActingEventResults();
        }
    }

    /// <summary>Runs all acting events of a cut side by side.</summary>
    public Task ProcessEventWith(int event_ID, int cutID, CancellationToken token) =>
        Tables.CutEventIntegrationTable13.TryGetValue(out var cut, event_ID, cutID)
            ? Task.WhenAll([.. cut.acting_event_id.Select(id => ProcessActingEvent(id, token))]).For(this)
            : Task.CompletedTask;

    /// <summary>Runs the steps of one acting event in their order. One that cannot be acted is logged and left out.</summary>
    public async Task ProcessActingEvent(int acting_event_id, CancellationToken token)
    {
        foreach (var step in RefinedActingEventData.GetRefinedActingEventData(acting_event_id))
        {
            try
            {
                await (step.actingType switch
                {
                    ActingType.ChangeCamera => ChangeCamera(step, token),
                    ActingType.Spawn => ProcessSpawn(step, token),
                    ActingType.Acting => ProcessActing(step, token),
                    _ => ProcessDespawn(step, token),
                });
            }
            catch (Exception fault) when (fault is not OperationCanceledException)
            {
                Log.Fault(fault, $"acting_event_id:{acting_event_id}");
            }
        }
    }

    public async Task ProcessSpawn(RefinedActingEventData refData, CancellationToken token)
    {
        var (clip, longest) = (refData.spawn_AnimationName, 0f);
        await SkippableDelay(refData.spawn_Delay, token);

        foreach (var id in refData.spawn_ID)
        {
            if (spawnedDic.ContainsKey(id))
                throw new InvalidDataException($"spawnID:{id} already spawned");

            var actor = spawnedDic[id] = CreateAnimatingModel(id);

            if (clip.Length == 0)
                continue;

            longest = Math.Max(longest, Milliseconds(actor, clip, $"spawnID:{id}"));
            actor.Play(clip);
        }

        await SkippableDelay(longest, token);

        if (!token.IsCancellationRequested || clip.Length == 0)
            return;

        Log.Info("Cancel requested");
        refData.spawn_ID.ForAll(id => spawnedDic[id].StopAtEndFrame(clip));
    }

    public async Task ProcessActing(RefinedActingEventData refData, CancellationToken token)
    {
        var (clip, longest) = (refData.acting_AnimationName, 0f);
        await SkippableDelay(refData.acting_Delay, token);

        var actors = Array.ConvertAll(refData.acting_SpawnID, FindActor);

        if (clip.Length == 0)
            return;

        foreach (var (actor, id) in actors.Zip(refData.acting_SpawnID))
        {
            var length = Milliseconds(actor, clip, $"actingID:{id}");

            longest = Math.Max(longest, refData.acting_Time >= 1 ? refData.acting_Time : length);
            Log.Info($"actingID:{id} play anim:{clip} len:{length} max:{longest}");
            actor.Play(clip, refData.acting_IsLoop ? AnimClipWrapMode.Loop : AnimClipWrapMode.Once);
        }

        await SkippableDelay(longest, token);

        foreach (var actor in actors.Where(actor => actor != null))
            EndActing(actor, refData, token.IsCancellationRequested);
    }

    public async Task ProcessDespawn(RefinedActingEventData refData, CancellationToken token)
    {
        var (clip, longest) = (refData.despawn_AnimationName, 0f);

        foreach (var id in refData.despawn_SpawnID)
        {
            var actor = spawnedDic.GetValueOrDefault(id) ?? throw new InvalidDataException($"despawnID:{id} was never spawned");

            if (clip.Length == 0)
            {
                actor.Object.SetActive(false);
                continue;
            }

            longest = Math.Max(longest, Milliseconds(actor, clip, $"despawnID:{id}"));
            actor.Play(clip, AnimClipWrapMode.Once, gone => gone.Object.SetActive(false));
        }

        await SkippableDelay(longest, token);

        foreach (var id in refData.despawn_SpawnID)
        {
            if (spawnedDic.Remove(id, out var actor))
                actor.Object.Destroy();
        }
    }

    /// <summary>Puts the figure of a spawn row in its place. The row may name a hero as well as a monster.</summary>
    public AnimClipPlayer CreateAnimatingModel(int spawnID)
    {
        var spawn = Tables.CampaignMonsterSpawnTable.GetValueOrDefault(spawnID)
            ?? throw new InvalidDataException($"spawnID:{spawnID} not exists..");

        var (type, row) = Tables.HeroBasicTable[spawn.monster_id] is { } hero
            ? (EntityType.Hero, hero)
            : (EntityType.Monster, Tables.MonsterBasicTable[spawn.monster_id]);

        var key = row?.repository ?? throw new InvalidDataException($"monsterID:{spawn.monster_id} not exists..");
        var model = CharacterModel.Build(type, key);

        model.SetParent(Object);
        (model.Position, model.Yaw) = (new Vector3(spawn.pos_x, 0, spawn.pos_z), spawn.rotate_y);
        model.SetActive(true);
        model.Get<UnitLook>()!.Reset();
        return CharacterModel.MakeActor(model);
    }

    /// <summary>Waits that much of the game's time, or until the token is cancelled. Less than a millisecond is no wait.</summary>
    public async Task SkippableDelay(float millisecond, CancellationToken token)
    {
        var left = millisecond / 1000;

        while (millisecond >= 1 && left > 0 && !token.IsCancellationRequested)
        {
            await this.NextFrame(CancellationToken.None);
            left -= Time.Delta;
        }
    }

    /// <summary>Takes away every actor, and gives the picture back to the battle's camera.</summary>
    public void ClearActingEventResults()
    {
        foreach (var actor in spawnedDic.Values)
            actor.Object.Destroy();

        spawnedDic.Clear();
        CutSceneCameraManager.Instance.ClearCamera();
    }

    private static Task ChangeCamera(RefinedActingEventData step, CancellationToken token)
    {
        CutSceneCameraManager.Instance.SpawnCamera(step.changeCamera_Name);

        if (!token.IsCancellationRequested)
            CutSceneCameraManager.Instance.PlayEffect(step.changeCamera_Effect);

        return Task.CompletedTask;
    }

    /// <param name="who">What the error calls the actor if it has no such clip.</param>
    private static float Milliseconds(AnimClipPlayer actor, string clip, string who) =>
        actor.HasAnim(clip) ? actor.GetAnimLength(clip) * 1000 : throw new InvalidDataException($"{who} has no anim:{clip}");

    private static void EndActing(AnimClipPlayer actor, RefinedActingEventData step, bool wasCutShort)
    {
        var clip = step.acting_AnimationName;

        if (step.acting_EndFrame != 0)
            actor.SetModelAtSpecificFrame(clip, step.acting_EndFrame / 1000f);
        else if (!wasCutShort)
            actor.Stop();
        else if (step.acting_IsLoop && step.acting_Time >= 1)
            actor.SetModelAtSpecificFrame(clip, step.acting_Time / 1000f % actor.GetAnimLength(clip));
        else
            actor.StopAtEndFrame(clip);
    }

    /// <summary>An actor of the scene, or else a monster of the battle that stands on the field already.</summary>
    private AnimClipPlayer FindActor(int spawnID) => spawnedDic.GetValueOrDefault(spawnID)
        ?? BattleManager.Instance.AllRuntimeSpawnList.FirstOrDefault(spawn => spawn.data.spawn_id == spawnID)?.CurrentSpawned?.Acp
        ?? throw new InvalidDataException($"CutEvent Actor spawn_id:{spawnID} not present");
}
