using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    // On the heroes a stage buff never runs out; the manager's clock takes it off.
    private const float Endless = 100000;

    private List<(int Id, float Seconds)> stageBuffList = [];
    private bool didStageBuffAppliedToStage;

    public void SetupStageBuff(List<(int, float)> stageBuffList) => this.stageBuffList = stageBuffList;

    public void AddStageBuffByStageIDIfExists(int stageID)
    {
        var stage = Tables.CampaignStageBattleMapTable15[stageID] ?? throw new InvalidDataException($"No stage data by id:{stageID}");

        if (Tables.SkillEffectBasicTable[stage.skill_eff_id] is not { } effect)
        {
            CLogger.LogWarning("No stage buff present in stageID:{0}", stageID);
            return;
        }

        CLogger.Log("Adding stageBuff effectID:{0} duration:{1}", effect.id, effect.Duration);
        stageBuffList.Add((effect.id, effect.Duration));
    }

    public void ApplyStageBuff()
    {
        didStageBuffAppliedToStage = true;

        foreach (var (id, seconds) in stageBuffList)
        {
            var effect = SkillEffectBasicDataContainer.Create(id);
            CLogger.Log("Applying stageBuff effID:{0} dur:{1}", id, seconds);

            foreach (var hero in HeroList.FindAll(hero => hero.IsAlive))
            {
                hero.Trace?.StartContext($"[BefStage Effect] id:{id} name:{effect.data.name}");

                if (CharacterEntity._ProcessEffectOperation(null, effect, hero, hero, isEffectFromStage: true) is { } applied)
                    applied.remainingDuration = Endless;

                hero.Trace?.EndContext();
            }
        }
    }

    /// <summary>Effect ids with the seconds that they have left.</summary>
    public List<(int, float)> GetCurrentStageBuffAsList() => [.. stageBuffList];

    public void RemoveStageBuffsThatNotLastingToNextStage()
    {
        for (var index = stageBuffList.Count - 1; index >= 0; index--)
        {
            if (!Tables.SkillEffectBasicTable.Require(stageBuffList[index].Id).flag_advstg_remain)
                RemoveStageBuffAt(index);
        }
    }

    public void RemoveStageBuffFromHeroesByID(int id)
    {
        foreach (var hero in HeroBySlotList.OfType<CharacterEntity>())
            hero.RemoveEffectByID(id);
    }

    private void UpdateStageBuffs()
    {
        for (var index = stageBuffList.Count - 1; index >= 0 && didStageBuffAppliedToStage; index--)
        {
            var (id, seconds) = stageBuffList[index];

            if (seconds > 0)
                stageBuffList[index] = (id, seconds - Time.Delta);
            else
                RemoveStageBuffAt(index);
        }
    }

    private void RemoveStageBuffAt(int index)
    {
        CLogger.Log("RemoveStageBuff removing={0}", stageBuffList[index].Id);
        RemoveStageBuffFromHeroesByID(stageBuffList[index].Id);
        stageBuffList.RemoveAt(index);
    }
}
