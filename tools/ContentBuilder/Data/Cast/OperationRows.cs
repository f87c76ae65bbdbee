using static ContentBuilder.Data.Amounts;
using Judgement = Kav.Data.SKILL_DATA_OPERATION_JUDGEMENT_TYPE;
using Operation = Kav.Data.SKILL_DATA_OPERATION_TYPE;
using Target = Kav.Data.SKILL_DATA_OPERATION_TARGET_TYPE;

namespace ContentBuilder.Data.Cast;

/// <summary>What one skill does: its operations, and the projectile, ground object and effects that they name.</summary>
internal sealed class OperationRows(TableSet set, Move move, SkillDataBasicTableData skill, string element)
{
    private const string DamageFactor = "skill_damage_per";
    private const string HealFactor = "skill_heal_power_mul";

    private readonly YamlValue _combat = set.Source("combat");
    private int _effectCount;

    /// <summary>Answers the number of hits. A hit reaches either enemies or the own side, so what helps comes in one of its own.</summary>
    /// <param name="warning">Seconds for which a spot is shown before it is struck.</param>
    public int AddHits(double warning)
    {
        var hits = 0;

        if (move.Source.Has("shot"))
        {
            AddProjectile();

            while (hits < move.Hits)
                Add(Hit(++hits), Target.enemy, Operation.projectile, skill.id);
        }
        else if (move.Area is { IsSpot: true } spot)
        {
            AddGroundObject(Hit(++hits), spot, $"fx/{move.Key}", warning);
        }
        else
        {
            while (move.Damage > 0 && hits < move.Hits)
                Strike(Hit(++hits), withEffects: hits == 1);
        }

        if (move.Allies.Length + move.Self.Length > 0)
        {
            Give(Hit(++hits), Target.party, move.Allies);
            Give(Hit(hits), Target.self, move.Self);
        }

        return hits;
    }

    public void AddLasting() => Give(new Owner("skill_operation", skill.id, Judgement.always), Target.self, move.Self);

    private Owner Hit(int index) => new("skill_operation", skill.id, Judgement.skill_hit_event, index);

    private void Strike(Owner owner, bool withEffects = true)
    {
        Add(owner, Target.enemy, Operation.direct, DamageFactor, Rate(move.Damage));

        if (withEffects)
            Give(owner, Target.enemy, move.Foes);
    }

    private void Give(Owner owner, Target whom, Gift[] gifts)
    {
        foreach (var gift in gifts)
        {
            if (gift.Effect is { } effect)
                Add(owner, whom, Operation.effect, AddEffect(gift, effect, harms: whom == Target.enemy));
            else
                Add(owner, whom, Operation.direct, HealFactor, Rate(gift.Percent));
        }
    }

    private void AddProjectile()
    {
        var shot = ActorRows.Named(_combat["shots"], move.Source["shot"]);
        var pierces = move.Area is { IsSpot: false };
        var contact = new Owner("projectile_operation", skill.id, Judgement.flying);

        set.Add(move.Source, new SkillProjectileBasicTableData
        {
            id = skill.id,
            projectile = pierces ? SKILL_PROJECTILE_BASIC_TYPE.direct : SKILL_PROJECTILE_BASIC_TYPE.trace_target,
            pierce = pierces,
            count = 1,
            collision = Centimetres(pierces ? _combat["shapes"]["line_width"].Double() / 2 : shot["radius"].Double()),
            speed = Centimetres(shot["speed"].Double()),
            // A homing shot has room to follow a target that runs.
            distance = pierces ? Centimetres(move.Area!.Size + 1) : skill.max_cast_distance * 2,
            resources = $"fx/{shot.Key}_{element}",
            socket = "weapon",
        });

        if (move.Area is { IsSpot: true } burst)
            AddGroundObject(contact, burst, $"fx/burst_{element}", warning: 0);
        else
            Strike(contact);
    }

    private void AddGroundObject(Owner placer, Area spot, string look, double warning)
    {
        var shapes = _combat["shapes"];

        Add(placer, Target.enemy, Operation.ground_object, skill.id);
        set.Add(move.Source, new SkillGroundObjectBasicTableData
        {
            id = skill.id,
            spawn_target = SKILL_GROUND_OBJECT_PLACE_TYPE.TargetPosition,
            count = 1,
            spawn = SKILL_GROUND_OBJECT_BASIC_SPAWN_TYPE.immediately,
            damage_delay_time = Milliseconds(warning),
            collision_unit = spot.Shape,
            collision_scale = spot.Scale,
            interval = move.Hits - 1,
            duration = Milliseconds(move.Hits > 1 ? warning + shapes["pulse"].Double() * (move.Hits - 1) : shapes["linger"].Double()),
            indicator = warning > 0 ? 1 : 0,
            resources = look,
        });

        Strike(new Owner("ground_object_operation", skill.id, Judgement.always));
    }

    private int AddEffect(Gift gift, YamlValue effect, bool harms)
    {
        var index = _effectCount++;
        var id = Ids.Effect(skill.id, index);
        var byChance = effect["chance"].Bool(false);
        var ticks = gift.Ticks ? Whole(gift.Seconds) : 0;

        // A ticking effect also works once as it lands, so its total is spread over one part more than it has ticks.
        var value = byChance ? 1 : Rate(gift.Ticks ? gift.Percent * gift.Seconds / (ticks + 1) : gift.Percent);

        set.Add(gift.Source, new SkillEffectBasicTableData
        {
            id = id,
            group_id = Ids.Effect(skill.group_id, index),
            same_group = Ids.Effect(skill.group_id, index),
            level = skill.level,
            name = effect["name"].Text(),
            description = SkillWords.Sentence(gift, _combat["words"]),
            effect_rate = byChance ? Rate(gift.Percent) : 0,
            buff = harms ? SKILL_EFFECT_DATA_BUFF_TYPE.DeBuff : SKILL_EFFECT_DATA_BUFF_TYPE.Buff,
            sub_buff = SubBuff(effect["kind"]),
            duration = Milliseconds(gift.Seconds),
            interval = ticks,
            stack_count = 1,
            // Ticks show their numbers, and what always holds is no news.
            flag_effect = gift.Ticks || (gift.Seconds == 0 && skill.usable_condition_id == 0),
            icon = effect.Key,
        });

        var sign = effect["lowers"].Bool(false) ? -1 : 1;

        foreach (var factor in effect["factors"].Texts())
            Add(new Owner("effect_operation", id, Judgement.always), Target.self, Operation.direct, factor, sign * value);

        // A monster's passive skill means that it fights differently from now on, and that has to be seen on it.
        if (gift.Seconds > 0 || skill.category is SKILL_DATA_CATEGORY_TYPE.monster_skill)
        {
            set.Add(effect, new SkillVisualEffectTableData
            {
                id = id,
                path = $"fx/{effect["look"].Text()}",
                socket = "root_dummy",
                offset = "0,0,0",
                scale = 1,
                absolute_rotation = true,
            });
        }

        return id;
    }

    public static int SubBuff(YamlValue kind)
    {
        var immunity = new ImmuneTableData();
        var column = typeof(ImmuneTableData).GetField(kind.Text()) ?? throw kind.Error($"{kind} is no column of the immune table.");

        column.SetValue(immunity, true);
        return immunity.ToSubBuffHash().Single();
    }

    private void Add(Owner owner, Target whom, Operation operation, object key, int value = 0) =>
        set.Add(move.Source, file: owner.File, row: new SingleOperationTableData
        {
            id = set.FileNamed(owner.File)!.Rows.Count + 1,
            parent_id = owner.Id,
            target = whom,
            judgement = owner.When,
            operation = operation,
            operation_key = $"{key}",
            operation_value = value,
            hit_index = owner.Hit,
        });

    /// <summary>The row that an operation belongs to, and the moment at which it applies.</summary>
    private readonly record struct Owner(string File, int Id, Judgement When, int Hit = 0);
}
