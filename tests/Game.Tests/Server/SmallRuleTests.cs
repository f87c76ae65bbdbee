/*
 * Checks rules of the mock server mostly by calling its methods directly instead of sending
 * requests. The tests cover taking from stacks and currencies, the store queries against what the
 * client's model holds, and the server's own self-tests. Each test works on a game of its own,
 * disposed of afterwards.
 */
using Kav.DevTools;
using Kav.MockServer;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Server;

public sealed class SmallRuleTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    /// <summary>
    /// Looked up at each use, so it follows whichever server the game holds at that moment.
    /// </summary>
    private MockCommonServer Server => _game.Server;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_stack_gives_no_more_than_it_holds_and_goes_with_its_last_item()
    {
        var item = Tables.PersonaRankUpTable.Values.First().price_id;
        _game.Give(MaterialItem, 3, item);
        // Counted instead of assumed to be 3, in case the player already held some.
        var held = Server.CountUserResource(MaterialItem, item);
        // With 3 held this asks for 4, -1, 1 and 2. The two refusals come first and must take
        // nothing, or the last request would not bring the stack to exactly zero and its row would
        // stay.
        long[] asked = [held + 1, -1, 1, held - 1];

        Assert.Equal([false, false, true, true], asked.Select(qty => Server.ConsumeUserMaterialItem(item, qty)));
        Assert.DoesNotContain(item, Server.Records.userMaterialItemRepository.Keys);
    }

    [Fact]
    public void A_currency_by_id_changes_only_if_it_is_minerals_or_fuel_and_never_below_zero()
    {
        var (fuel, books) = (Server.User.fuels, Server.User.skill_books);
        // Only this call may change anything: the next one names skill books, and the one after it
        // names fuel under kind 2.
        var packet = Server.ChangeUserResource2(1, (int)Fuels, 5);
        Server.ChangeUserResource2(1, (int)SkillBooks, 5);
        Server.ChangeUserResource2(2, (int)Fuels, 5);

        Assert.Equal((1, (int)Fuels, fuel + 5), (packet.resource_type, packet.resource_uid, packet.current_quantity));
        // Fuel has grown by 5 by now, so this asks for one more than there is: from 60 it stands
        // at 65 and the call takes 66.
        Assert.Equal((int)Fuels, Assert.Throws<NotEnoughResourceException>(() => Server.ChangeUserResource2(1, 2, -fuel - 6)).type);
        Assert.Equal((fuel + 5, books), (Server.User.fuels, Server.User.skill_books));
    }

    [Fact]
    public void The_stores_answer_what_the_client_reads()
    {
        // Written before the login, which then reads this save.
        SampleSaves.Write(SampleSave.Middle);
        var user = OfflineSession.LogIn();
        var (gear, skill, gadget) = (user.UserHeroGears[^1], user.UserPersonaSkills[^1], user.UserInfinityGadgets[^1]);
        var (space, persona) = (gadget.SpaceId, user.UserPersonas[^1]);
        var won = user.UserClearedStages.Where(stage => stage.SpaceId == space).ToList();

        Assert.Equal((user.UserHeroes.Count, user.UserPersonas.Count), (Server.SelectUserHeroesCount(), Server.SelectUserPersonasCount()));
        // Compares ids in order as well, so the store must list gear in the same sequence as the
        // client.
        Assert.Equal(user.UserHeroGears.Where(other => (other.HgearId, other.Level) == (gear.HgearId, gear.Level)).Select(other => other.HgearIdx),
            Server.SelectUserHeroGearByUseridxAndGearIdAndLevel(gear.HgearId, gear.Level).Select(other => other.hgear_idx));
        Assert.Equal(user.GetUserPersonaSkillBySkillId(skill.PskillId)!.PskillIdx,
            Server.SelectUserPersonaSkillByUseridxAndPskillId(skill.PskillId)!.pskill_idx);
        Assert.Equal(persona.PersonaSkills.Select(one => one.PskillIdx),
            Server.SelectUserPersonaSkillsByPersonasIdx([persona.PersonaIdx]).Select(one => one.pskill_idx));
        Assert.Equal(gadget.Ge, Server.SelectUserInfinityGadget(gadget.IgId)!.ge);
        Assert.Equal(user.CountInfinityGadgetBySpaceId(space), Server.SelectUserInfinityGadgetsBySpaceId(space).Length);
        Assert.Equal(won.Count, Server.CountUserClearedStagesBySpaceId(space));
        // With isAdvStage given, the method must return summed clear levels instead of a number of
        // stages. Two stages cleared at 3 and 2 count as 2 above, but as 5 over both halves here.
        Assert.Equal(won.Sum(stage => stage.ClearLv),
            Server.CountUserClearedStagesBySpaceId(space, isAdvStage: false) + Server.CountUserClearedStagesBySpaceId(space, isAdvStage: true));
        // Two personas go in, but only the one marked is_new may bring back its gear.
        Assert.Equal([persona.PersonaGear!.PgearIdx], Server.GetGachaPersonaGears(
            [new() { persona_idx = persona.PersonaIdx, is_new = true }, new() { persona_idx = user.UserPersonas[0].PersonaIdx }])
            .Select(one => one.pgear_idx));
    }

    [Fact]
    public void The_self_tests_really_spin()
    {
        _game.Loop.ClaimThread();
        // The login has to finish before the spin.
        _game.Pilot.Finish(MockCommonServer.TestLoginScan());
        _game.Pilot.Finish(MockCommonServer.TestNextScan());

        // A self-test that did nothing could finish as well, so the server's spin counter has to
        // show the one spin.
        Assert.Equal(1, Server.User.scan_spin_count);
    }
}
