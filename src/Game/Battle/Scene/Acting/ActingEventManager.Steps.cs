namespace Kav.Battle.Scene.Acting;

/// <summary>The steps that an acting event can have, in the order in which they run.</summary>
public enum ActingType
{
    ChangeCamera,
    Spawn,
    Acting,
    Despawn,
}

public sealed partial class ActingEventManager
{
    /// <summary>One step of an acting event. Times are milliseconds.</summary>
    public sealed class RefinedActingEventData(ActingEvent row, ActingType type)
    {
        public int acting_event_id => row.acting_event_id;

        public ActingType actingType => type;

        public string changeCamera_Name => row.change_camera;

        public CameraEff changeCamera_Effect => type == ActingType.ChangeCamera ? EffectOf(row) : CameraEff.None;

        public int[] spawn_ID => row.spawn_id;

        public int spawn_Delay => row.spawn_delay;

        public string spawn_AnimationName => row.spawn_animation;

        public int[] acting_SpawnID => row.acting_spawn_id;

        public string acting_AnimationName => row.acting_animation_name;

        public bool acting_IsLoop => row.is_acting_animation_loop;

        /// <summary>How long the clip plays; below 1, for its own length.</summary>
        public int acting_Time => row.acting_animation_time;

        /// <summary>The moment of the clip at which the actors are left standing; with 0, wherever they stop.</summary>
        public int acting_EndFrame => row.acting_animation_end_frame;

        public int acting_Delay => row.acting_animation_delay;

        public int[] despawn_SpawnID => row.despawn_spawn_id;

        public string despawn_AnimationName => row.despawn_animation;

        public static List<RefinedActingEventData> GetRefinedActingEventData(int acting_event_id)
        {
            if (Tables.ActingEventTable.FindById(acting_event_id) is not { } row)
            {
                Log.Error($"acting_event_id:{acting_event_id} not exists..");
                return [];
            }

            return [.. Enum.GetValues<ActingType>().Where(type => Has(row, type)).Select(type => new RefinedActingEventData(row, type))];
        }

        private static bool Has(ActingEvent row, ActingType type) => 0 < type switch
        {
            ActingType.ChangeCamera => row.change_camera.Length,
            ActingType.Spawn => row.spawn_id.Length,
            ActingType.Acting => row.acting_spawn_id.Length,
            _ => row.despawn_spawn_id.Length,
        };

        private static CameraEff EffectOf(ActingEvent row) => Enum.GetNames<CameraEff>().Contains(row.camera_effect)
            ? Enum.Parse<CameraEff>(row.camera_effect)
            : throw new InvalidDataException($"acting_event_id:{row.acting_event_id} wrong camera eff name:{row.camera_effect}");
    }
}
