using Engine.Assets;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Framework.Json;

namespace Kav.DevTools.Battles;

/// <summary>The squads for which the stages are balanced, as content/data/squads.yaml and the stages describe them.</summary>
public sealed record ExpectedSquads(
    ExpectedSquads.Member[] Members, ExpectedSquads.Growth[] GrowthByLevel, Dictionary<int, ExpectedSquads.Demand> ByStage)
{
    public const string Address = "battle/expected_squads.json";

    public static ExpectedSquads Load() => GameJson.Deserialize<ExpectedSquads>(AssetStore.Current.ReadText(Address))!;

    /// <param name="members">Who fights; without any, the expected ones.</param>
    /// <param name="level">Their level; without one, the expected one.</param>
    public SpawnHeroInfo?[] For(int stageId, IEnumerable<Member>? members = null, int? level = null)
    {
        var demand = ByStage[Tables.CampaignAdvStageTable13[stageId]?.stage_id ?? stageId];
        var heroLevel = Math.Clamp(level ?? demand.Level, 1, GrowthByLevel.Length);
        var isTutorial = level is null && Tables.ConfigTable12.Data.tutorial_stage_list.Contains(stageId);
        var growth = isTutorial ? new Growth(heroLevel, 1, 1, 0, 0) : GrowthByLevel[heroLevel - 1];
        var slots = new SpawnHeroInfo?[Limits.SquadSize];

        foreach (var member in members ?? Members.Take(demand.Size))
            slots[member.Slot] = Equip(member, heroLevel, growth);

        return slots;
    }

    private static SpawnHeroInfo Equip(Member member, int level, Growth growth)
    {
        var info = new SpawnHeroInfo
        {
            heroId = member.HeroId,
            heroLevel = level,
            personaId = member.PersonaId,
            personaLevel = growth.PersonaLevel,
            personaSkillLevel = growth.PersonaSkillLevel,
        };

        var gear = growth.GearIds();

        foreach (var line in Tables.ItemStatOperation2Table.Values.Where(line => gear.Contains(line.parent_id)))
            info.AddFFactor(FunctionFactorDataContainer.Create(line.function_factor, line.function_value).type, line.function_value);

        Array.Fill(info.synergyFactorArr, growth.Synergy);
        return info;
    }

    public sealed record Member(int HeroId, int PersonaId, int Slot);

    public sealed record Growth(int PersonaLevel, int PersonaSkillLevel, float Synergy, int GearGrade, int GearLevel)
    {
        /// <summary>One gear of each category.</summary>
        public List<int> GearIds() =>
        [
            .. Tables.ItemData2Table.Values
                .Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.GEARS && (int)item.grade == GearGrade && item.level == GearLevel)
                .DistinctBy(item => item.category).Select(item => item.id),
        ];
    }

    public sealed record Demand(int Level, int Size);
}
