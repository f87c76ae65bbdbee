/*
 * Derives the timed events of a fighter's clips from its skills, weapon, element and rank, using
 * the timings, sounds and effects in the moves file. Events sends plain attacks through Attack and
 * the other moves through Skill, then adds either a persona's appearance or a unit's coming and
 * going. The small helpers at the end build one kind of event each, and all of them append to one
 * shared list. Some steps read that list back, so the order in which events are added matters.
 */
using ContentBuilder.Data.Cast;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Events;
using Kav.Sound;

namespace ContentBuilder.Units;

/// <summary>Works out when in each of a fighter's clips it hits, and what is seen and heard meanwhile.</summary>
internal sealed class Choreography(Fighter fighter, YamlValue moves)
{
    /// <summary>Longest duration of an effect in seconds: enough for every effect of a move to play to its end.</summary>
    private const float LongestEffect = 5;

    public const string Source = "battle/moves.yaml";

    /// <summary>Larger than any field: help reaches the whole squad.</summary>
    private const float Everywhere = 100;

    /// <summary>
    /// Events fills and returns this very list, so an instance serves for one call; a second would
    /// add everything again.
    /// </summary>
    private readonly List<EventInfo> _events = [];
    private readonly YamlValue _timing = moves["timing"];
    private readonly YamlValue _sounds = moves["sounds"];
    private readonly string _element = fighter.Record["element"].Text();
    /// <summary>
    /// The key under which falls and sounds are looked up: hero for heroes, otherwise the grade, or
    /// an empty text without one.
    /// </summary>
    private readonly string _rank = fighter.Type == EntityType.Hero ? "hero" : fighter.Record["grade"].Text("");

    /// <summary>
    /// Traps have no voice, and they also go without charge effects, camera shakes, and spawn and
    /// death events.
    /// </summary>
    private bool HasVoice => !fighter.Data.baseData.is_trap;

    public List<EventInfo> Events()
    {
        var all = SkillMove.AllOf(fighter.Data).ToList();
        // Moves without a cooldown are the plain attacks; their order here is their place in the
        // series.
        var plain = all.FindAll(move => move.Skill.basicData.cool_time == 0);

        foreach (var (index, move) in plain.Index())
            Attack(move, index, endsSeries: index > 0 && index == plain.Count - 1);

        foreach (var move in all.Except(plain))
            Skill(move);

        if (fighter.Type == EntityType.Persona)
            Appearance();
        else
            ComingAndGoing();

        return _events;
    }

    private void Attack(SkillMove move, int index, bool endsSeries)
    {
        var weapon = ActorRows.Named(moves["weapons"], fighter.Record["weapon"]);
        var shoots = move.Skill.skillHitEventDic.Values.Any(hit => hit[0].projectileData is not null);
        // A blow starts its swing ahead of the hit by the lead time, while a shooter's look and
        // sound start at the hit time itself.
        var swing = FirstHit(move) - (shoots ? 0 : _timing["swing_lead"].Float());

        Hits(move, weapon["hit"].Text());

        if (weapon["looks"].Texts() is { Length: > 0 } looks)
            Show(move.Clip, swing, $"fx/{looks[Math.Min(index, looks.Length - 1)]}_{_element}");

        if (weapon.Has("swing"))
            Sound(move.Clip, swing, weapon["swing"].Text());

        if (endsSeries)
            Cry(move.Clip, swing, "attack");
    }

    private void Skill(SkillMove move)
    {
        var (skill, hit) = (move.Skill, FirstHit(move));
        var name = fighter.LookOf(skill.basicData.name);
        var harms = skill.basicData.target == SKILL_DATA_TARGET_TYPE.enemy_target;
        var heals = skill.skillHitEventDic.Values.Any(each => each[0].functionFactor?.type == FunctionFactorType.skill_heal_power_mul);

        Hits(move, harms ? $"{_element}.hit" : "");
        Cry(move.Clip, 0, "skill");

        // A harmful skill without a sound of its own gets its element's cast sound, started before
        // the hit but not before the clip. Otherwise the skill's own sound plays at the hit, with
        // the heal or buff sound for helpful skills that have none.
        if (harms && !_sounds["skills"].Has(name))
            Sound(move.Clip, Math.Max(hit - _timing["cast_lead"].Float(), 0), $"{_element}.cast");
        else
            Sound(move.Clip, hit, _sounds["skills"][name].Text(_sounds[heals ? "heal" : "buff"].Text()));

        if (HasVoice)
            Show(move.Clip, 0, $"fx/charge_{_element}");

        if (skill.basicData.category == SKILL_DATA_CATEGORY_TYPE.auto_skill)
        {
            Sound(move.Clip, 0, _sounds["auto"].Text());
            Add(move.Clip, 0, new DurationEventInfo { type = DurationType.Begin });
            // The end falls on the latest event added to this clip so far, but not before the
            // unblock time: events at 0, 0.6 and 0.9 with an unblock of 0.5 give 0.9. Hits and
            // sounds must therefore be added above. The begin event just added keeps Max from
            // meeting an empty sequence.
            Add(move.Clip, Math.Max(_events.Where(each => each.Clip == move.Clip).Max(each => each.Time), _timing["unblock"].Float()),
                new DurationEventInfo { type = DurationType.End });
        }

        // What is laid on the ground or shot brings its own look.
        if (skill.skillHitEventDic.Values.Any(each => each[0] is not { groundObjectData: null, projectileData: null }))
            return;

        // A circular area shows its effect at the centre of the circle; other areas show it
        // without an offset.
        Show(move.Clip, hit, $"fx/{name}", skill.Area is { drType: DamageRangeType.Circle } circle ? circle.pos : Vector3.Zero);

        if (harms && HasVoice)
            Shake(move.Clip, hit, fighter.Type switch { EntityType.Hero => "auto", EntityType.Persona => "persona", _ => "monster" });
    }

    private void Hits(SkillMove move, string sound)
    {
        // The hits are sorted by key, and place counts them from 0. Keys 1 and 3 thus land at the
        // first hit and one interval later, while the event keeps the key as its index.
        foreach (var (place, (index, operations)) in move.Skill.skillHitEventDic.OrderBy(hit => hit.Key).Index())
        {
            var time = FirstHit(move) + place * _timing["next_hit"].Float();

            if (time > move.Seconds)
                throw fighter.Record.Error($"{move.Skill.basicData.name} is too short for its hits: give it more seconds.");

            Add(move.Clip, time, Blow(move.Skill, operations[0], sound) with { index = index });
        }
    }

    /// <summary>
    /// The first operation decides the kind of hit: a projectile comes before everything else, then
    /// an enemy target with the skill's area. What remains gets a circle over the whole field,
    /// except for party skills, which get a plain hit.
    /// </summary>
    private static HitEventInfo Blow(SkillDataBasicContainer skill, SingleOperationContainer first, string sound)
    {
        if (first.projectileData is { data.resources: var look })
            return new() { hit = HitType.Shoot, useBone = true, boneName = CharacterModel.HitBone, strObj = look, hitSound = sound };

        if (first.data.target == SKILL_DATA_OPERATION_TARGET_TYPE.enemy)
            return (skill.Area ?? new HitEventInfo()) with { hitSound = sound };

        return skill.basicData.target == SKILL_DATA_TARGET_TYPE.party_target
            ? new HitEventInfo()
            : new HitEventInfo { drType = DamageRangeType.Circle, radius1 = Everywhere };
    }

    /// <summary>
    /// Both clips in which a persona shows itself get the same sound and summoning effect, and only
    /// directing adds the cut-in on the canvas.
    /// </summary>
    private void Appearance()
    {
        foreach (var clip in new[] { "appear", "directing" })
        {
            Sound(clip, 0, _sounds["persona"].Text());
            Add(clip, 0, new EffectEventInfo { strObj = "fx/summon", fLife = LongestEffect, tinted = true });
        }

        Add("directing", 0, new EffectEventInfo { strObj = CharacterEvent.PersonaCutIn, ecT = { eTT = EEffectTransformType.UI_CANVAS } });
    }

    private void ComingAndGoing()
    {
        // Leaving here means that a trap has events for its moves only.
        if (!HasVoice)
            return;

        Show("spawn", 0, fighter.Type == EntityType.Hero ? "fx/dust" : "fx/spawn");
        Fall(moves["falls"]);
        Cry("death", 0, "death");
        Cry(CharacterEvent.HurtClip, 0, "hurt");
        Sound("death", 0, _sounds["death"][_rank].Text(_sounds["death"]["other"].Text()));

        if (fighter.Type == EntityType.Monster)
            Sound(CharacterEvent.EntranceClip, 0, _sounds["roar"][_rank].Text(_sounds["roar"]["other"].Text()));
    }

    private void Fall(YamlValue falls)
    {
        Show("death", 0, $"fx/{falls[_rank].Text(falls["other"].Text())}");

        // A rank not named in the file still gets the fall effect of other, but no shake on
        // landing.
        if (falls.Has(_rank))
            Shake("death", falls["landing"].Float(), "fall");
    }

    /// <summary>
    /// The hit timing is a share of the clip's length: at 0.4, a clip of 1.5 seconds hits at 0.6.
    /// </summary>
    private float FirstHit(SkillMove move) => move.Seconds * _timing["hit"].Float();

    private void Show(string clip, float time, string effect, Vector3 offset = default) =>
        Add(clip, time, new EffectEventInfo { strObj = effect, fLife = LongestEffect, ecT = { vT = offset } });

    private void Sound(string clip, float time, string name) => Add(clip, time, new AudioEventInfo { strAudio = name });

    private void Cry(string clip, float time, string kind)
    {
        // The same fallback as for speakers: a fighter without a voice entry uses its own key.
        var voice = fighter.Record["voice"].Text(fighter.Key);

        if (HasVoice)
            Add(clip, time, new AudioEventInfo { strAudio = $"voice.{voice}.{kind}", eGroup = AudioGroup.VOICE });
    }

    private void Shake(string clip, float time, string kind)
    {
        // The vector holds amplitude, frequency and duration, in this order.
        var shake = moves["shakes"][kind].Vector3();
        Add(clip, time, new CameraEventInfo { amplitude = shake.X, frequency = shake.Y, duration = shake.Z });
    }

    private void Add(string clip, float time, object parameter) => _events.Add(EventFile.Event(clip, time, parameter));
}
