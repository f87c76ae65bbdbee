using ContentBuilder.Data.Cast;
using Judgement = Kav.Data.SKILL_DATA_OPERATION_JUDGEMENT_TYPE;
using Operation = Kav.Data.SKILL_DATA_OPERATION_TYPE;
using Target = Kav.Data.SKILL_DATA_OPERATION_TARGET_TYPE;

namespace ContentBuilder.Data.Campaign;

/// <summary>The effect that a node of an adventure gives the squad for the rest of the run.</summary>
internal static class StageBuffRows
{
    private const string Operations = "effect_operation";

    /// <summary>Answers the effect's id, which is that of the node.</summary>
    public static int Add(TableSet set, YamlValue node)
    {
        var (id, source, common) = (node["id"].Int(), node["buff"], set.Source("stages")["adventure_buff"]);
        var buff = new Phrase(source);
        var effects = set.Source("combat")["effects"];
        var effect = effects.Has(buff.Verb)
            ? effects[buff.Verb]
            : throw buff.Unknown(string.Join(", ", effects.Members.Select(x => x.Key)));

        set.Add(source, new SkillEffectBasicTableData
        {
            id = id,
            group_id = id,
            same_group = id,
            level = 1,
            name = effect["name"].Text(),
            description = string.Format(common["says"].Text(), string.Format(effect["says"].Text(), buff.Int(1))),
            buff = SKILL_EFFECT_DATA_BUFF_TYPE.Buff,
            sub_buff = OperationRows.SubBuff(effect["kind"]),
            duration = Amounts.Milliseconds(common["seconds"].Double()),
            stack_count = 1,
            flag_advstg_remain = true,
            icon = effect.Key,
        });

        foreach (var factor in effect["factors"].Texts())
        {
            set.Add(source, file: Operations, row: new SingleOperationTableData
            {
                id = set.FileNamed(Operations)!.Rows.Count + 1,
                parent_id = id,
                target = Target.self,
                judgement = Judgement.always,
                operation = Operation.direct,
                operation_key = factor,
                operation_value = Amounts.Rate(buff.Int(1)),
            });
        }

        return id;
    }
}
