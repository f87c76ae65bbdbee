using Kav.Battle.Scene.Acting;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Text;

/// <summary>Turns the stage directions of one comic into acting events, and its actors into spawn rows that belong to no battle.</summary>
internal sealed class ComicActing(TableSet set, int eventId)
{
    private const int IdsForEachComic = 100;
    private const string SpawnFile = "monster_spawn_009";
    private const string Idle = "idle";

    /// <summary>A loop lasts until the next cut ends it.</summary>
    private const int LoopMilliseconds = 60_000;

    /// <summary>A clip has stopped by then, so its stop cannot halt the loop that follows.</summary>
    private const int HandOverMilliseconds = 20;

    private readonly List<Actor> _actors = [];
    private int _count;

    private YamlValue Staging => set.Source("staging");

    /// <param name="stage">Who stands on which mark.</param>
    /// <param name="lines">The comic's lines: an actor whom one of them lets arrive is not there before.</param>
    public void Cast(YamlValue stage, YamlValue lines)
    {
        foreach (var place in stage.Members)
        {
            var mark = Staging["marks"].Has(place.Key) ? Staging["marks"][place.Key].Vector3() : throw place.Error("No such mark.");
            var figure = set.Rows<ActorBasicTableData>().FirstOrDefault(row => row.repository == place.Text())
                ?? throw place.Error($"Nobody is called {place}.");
            var actor = new Actor(place.Text(), eventId * IdsForEachComic + _actors.Count);

            actor.IsLate = lines.Items.Any(line => line["acts"][actor.Key].Text("").StartsWith("arrives", StringComparison.Ordinal));
            _actors.Add(actor);

            set.Add(place, new CampaignMonsterSpawnData
            {
                spawn_id = actor.SpawnId,
                monster_id = figure.actor_id,
                monster_lv = 1,
                pos_x = mark.X,
                pos_z = mark.Y,
                rotate_y = mark.Z,
            }, SpawnFile);
        }
    }

    /// <summary>The acting events of one line, in the order in which they must start.</summary>
    public int[] Direct(YamlValue line)
    {
        List<ActingEvent> events = [];

        if (line["acts"].Members.FirstOrDefault(act => !_actors.Exists(actor => actor.Key == act.Key)) is { } stranger)
            throw stranger.Error($"{stranger.Key} is not on this comic's stage.");

        if (line.Has("shot"))
            events.Add(Shot(line["shot"]));

        if (_actors.FindAll(actor => actor is { IsLate: false, HasCome: false }) is [_, ..] present)
        {
            events.Add(new ActingEvent { spawn_id = [.. present.Select(actor => actor.SpawnId)] });
            present.ForEach(actor => actor.HasCome = true);
        }

        foreach (var actor in _actors)
            events.AddRange(Perform(actor, line["acts"][actor.Key]));

        foreach (var acting in events)
        {
            acting.acting_event_id = eventId * IdsForEachComic + _count++;
            set.Add(line, acting);
        }

        return [.. events.Select(acting => acting.acting_event_id)];
    }

    private static IEnumerable<ActingEvent> Perform(Actor actor, YamlValue act)
    {
        int[] ids = [actor.SpawnId];
        var restsAfter = 0;

        switch (act.Text("").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case []:
                break;

            case ["arrives", var seconds]:
                (actor.HasCome, actor.Rest, restsAfter) = (true, Idle, Milliseconds(double.Parse(seconds)));
                yield return new() { spawn_id = ids, spawn_animation = "spawn" };
                break;

            case ["leaves"]:
                actor.Rest = null;
                yield return new() { despawn_spawn_id = ids, despawn_animation = "disappear" };
                break;

            case [var clip, "once"]:
                actor.Rest = null;
                yield return new() { acting_spawn_id = ids, acting_animation_name = clip };
                break;

            case [var clip, var time] when double.TryParse(time, out var seconds):
                (actor.Rest, restsAfter) = (Idle, Milliseconds(seconds));
                yield return new() { acting_spawn_id = ids, acting_animation_name = clip, acting_animation_time = restsAfter };
                break;

            case [var clip]:
                actor.Rest = clip;
                break;

            default:
                throw act.Error($"{act} is no stage direction; the head of data/staging.yaml lists them.");
        }

        // A cut leaves those who have acted frozen, so each later one starts their loop again.
        if (actor.Rest is { } loop)
        {
            yield return new()
            {
                acting_spawn_id = ids,
                acting_animation_name = loop,
                is_acting_animation_loop = true,
                acting_animation_time = LoopMilliseconds,
                acting_animation_delay = restsAfter > 0 ? restsAfter + HandOverMilliseconds : 0,
            };
        }
    }

    private ActingEvent Shot(YamlValue shot)
    {
        var words = shot.Text().Split(' ');
        var effect = words.ElementAtOrDefault(1) ?? nameof(CameraEff.None);

        return Staging["shots"].Has(words[0]) && Enum.GetNames<CameraEff>().Contains(effect)
            ? new ActingEvent { change_camera = words[0], camera_effect = effect }
            : throw shot.Error($"{shot} must be a shot of data/staging.yaml, then perhaps one of the effects at its head.");
    }

    private sealed class Actor(string key, int spawnId)
    {
        public string Key => key;

        public int SpawnId => spawnId;

        public bool IsLate { get; set; }

        public bool HasCome { get; set; }

        /// <summary>The loop that it plays between its directions; none if it has not acted yet, or must stay as it is.</summary>
        public string? Rest { get; set; }
    }
}
