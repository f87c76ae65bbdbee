/*
 * Changes gear that the player owns: hero gear is levelled, broken down and worn, and persona gear
 * is raised in grade. Each level or grade is an item row of its own within a group, so an upgrade
 * finds the row it leads to, pays, and then points the record at that row. Costs and returns go
 * through Pay and Grant, whose packets tell the client what changed.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    public CChangedResourcePacket[] LevelUpHeroGear(MockUserHeroGear gear)
    {
        var next = Tables.ItemData2Table.Values.FirstOrDefault(item => item.group_id == gear.group_id && item.level == gear.level + 1);
        Refusals.Unless(next is not null, Refusals.TopLevel);

        // The cost is read from the current item, not from the one it becomes. Pay throws on a
        // shortage, so the gear below changes only once it is paid for.
        var step = Tables.ItemLevelUpTable.StepOf(Tables.ItemData2Table.Require(gear.hgear_id));
        var paid = Pay(MockChangedResource.Material(step.charge_item, step.charge_value), MockChangedResource.Minerals(step.mineral));

        (gear.level, gear.hgear_id, gear.main_opts) = (next.level, next.id, MainOptionsOf(next.id));
        return paid;
    }

    /// <summary>Breaks gear down, and answers the minerals and materials that it leaves.</summary>
    /// <remarks>Worn gear is not refused here: the cargo protects it, but the older break-down screen lets the player pick it.</remarks>
    public CChangedResourcePacket[] ApplyDecompositionUserHeroGears(long[] hgearsIdx)
    {
        List<MockChangedResource> remains = [];

        // Distinct keeps a piece named twice from being looked up again after its removal.
        foreach (var gear in hgearsIdx.Distinct().Select(SelectUserHeroGear))
        {
            var item = Tables.ItemData2Table.Require(gear.hgear_id);
            // A refusal can come after earlier pieces were removed, so this relies on a refused
            // request being undone as a whole.
            Refusals.Unless(!gear.locked, Refusals.GearLocked);
            Refusals.Unless(item.recycling == 1, Refusals.GearUnbreakable);

            var step = Tables.ItemLevelUpTable.StepOf(item);
            remains.AddRange(MockChangedResource.Minerals(step.return_mineral),
                MockChangedResource.Material(step.decomposition, step.decomposition_value));
            Records.userHeroGearRepository.Remove(gear.hgear_idx);
        }

        // Granted in one go, so that three pieces leaving 50 minerals each give one line of 150.
        return Grant(MockChangedResource.Sum(remains));
    }

    public CChangedResourcePacket[] RankUpPersonaGear(MockUserPersonaGear gear, int amount)
    {
        // Looked up before paying, so a grade that the group lacks is refused at no cost.
        var reached = ItemOf(Raised(gear.grade, amount));

        // Several grades are paid as one sum, and a shortage for any of them refuses the whole
        // raise. Unused material slots with a value of 0 are dropped by Pay.
        var paid = Pay(LevelCosts.Steps(gear.grade, (int)reached.grade)
            .Select(grade => Tables.ItemGradeUpTable.Require(ItemOf(grade).grade_up_id))
            .SelectMany(step => new[]
            {
                MockChangedResource.Minerals(step.mineral),
                MockChangedResource.Material(step.charge_item_1, step.charge_value_1),
                MockChangedResource.Material(step.charge_item_2, step.charge_value_2),
                MockChangedResource.Material(step.charge_item_3, step.charge_value_3),
            }));

        (gear.grade, gear.pgear_id) = ((int)reached.grade, reached.id);
        return paid;

        ItemData2TableData ItemOf(int grade) =>
            Tables.ItemData2Table.Values.FirstOrDefault(item => item.group_id == gear.group_id && (int)item.grade == grade)
            ?? throw new MockRefusalException(Refusals.TopLevel);
    }

    /// <summary>Puts gear on a hero, pushing out what they wear in its place, or takes it off. Answers each change in turn.</summary>
    public CMountUserHeroGearPacket[] ApplyMountUserHeroGear(long heroIdx, long[] hgearsIdx, bool isMount)
    {
        List<CMountUserHeroGearPacket> changes = [];
        // Taking gear off needs no hero, so heroIdx is ignored then.
        var wearer = isMount ? SelectUserHero(heroIdx).hero_idx : CUserInfo.NoHero;

        foreach (var gear in hgearsIdx.Select(SelectUserHeroGear))
        {
            // A hero wears one piece per category. The search runs anew for each piece, so of two
            // in the same category the later one pushes out the earlier, and both moves are
            // reported.
            if (isMount && HeroGears.FirstOrDefault(worn => worn.hero_idx == wearer && worn.category == gear.category) is { } replaced)
                Move(replaced, CUserInfo.NoHero);

            Move(gear, wearer);
        }

        return [.. changes];

        // The inner assignment updates the record while the packet takes the same value, so the
        // two cannot differ.
        void Move(MockUserHeroGear gear, long to) => changes.Add(new() { hgear_idx = gear.hgear_idx, hero_idx = gear.hero_idx = to });
    }
}
