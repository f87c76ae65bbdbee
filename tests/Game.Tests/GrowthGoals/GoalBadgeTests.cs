using Engine.Hosting;
using Game.Tests.Scanner;
using Kav;
using Kav.DevTools;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab;
using Kav.Features.Lobby;
using Kav.Features.Popups;
using Kav.Features.Scanner;
using Kav.MockServer;

namespace Game.Tests.GrowthGoals;

public sealed class GoalBadgeTests
{
    private static string? Speech => Sight.Find("txt_Hero_LVUP")?.Get<Label>()!.Text;

    [Fact]
    public void Goals_that_come_together_are_told_in_turn_and_once_and_Dwindle_then_leaves()
    {
        using var visit = new ScannerVisit(prepare: Penniless);
        var heard = Listen(visit);

        visit.Game.User.SetSpecialPieces(CGrowthGoalManager.Instance.PersonaQty);
        visit.Game.User.SetEquipBoxes(CGrowthGoalManager.Instance.HeroEquipQty * 120);
        visit.Game.User.AddSpecialPieces(1);
        visit.Pilot.Run(9);

        Assert.Equal([Words.Of("SCAN_VISUAL_FAB_SOUL_BUBBLE"), Words.Of("SCAN_VISUAL_FAB_GEAR_BUBBLE")], heard);
        Assert.Equal(("99+", false), (Count("trs_DrawGoal"), UiManager.Instance.HasOpenPopups));
    }

    [Fact]
    public void An_offer_waits_under_a_dialog_and_has_its_time_afterwards()
    {
        using var visit = new ScannerVisit(prepare: Penniless);
        visit.Game.User.SetSpecialPieces(CGrowthGoalManager.Instance.PersonaQty);
        visit.Pilot.WaitFor("btn_Move");

        CScanUIPresenter.Find()!.UpdateScanLevelUp();
        visit.Pilot.Run(VisualizationController.POPUP_DURATION * 2);
        visit.Pilot.Tap("\"OK\"");
        visit.Pilot.Run(1);

        Assert.Equal(Words.Of("SCAN_VISUAL_FAB_SOUL_BUBBLE"), Speech);
        visit.Pilot.WaitUntilGone("btn_Move", VisualizationController.POPUP_DURATION);
    }

    [Fact]
    public void What_is_affordable_already_is_not_cheered_by_further_finds()
    {
        using var visit = new ScannerVisit(prepare: server => Own(server, minerals: 0, others: 100_000));
        visit.Game.User.UserPersonas.ToList().ForEach(persona => persona.Level = 1);
        visit.Start(ScanKind.Minerals);
        visit.AwaitIdle();
        visit.Game.User.SetMinerals(50_000_000);
        visit.Pilot.Run(40);
        var heard = Listen(visit);

        visit.Game.User.AddMinerals(1);
        visit.Pilot.Run(3);

        Assert.Empty(heard);
        Assert.Equal($"{visit.Game.User.UserHeroes.Count}", Count("trs_HeroGoal"));
        Assert.Equal($"{visit.Game.User.UserPersonas.Count * 2}", Count("trs_PersonaGoal"));
    }

    [Fact]
    public void Dwindles_button_ends_auto_spin_first_and_then_leads_to_the_hero_in_the_lab()
    {
        using var visit = new ScannerVisit(prepare: server => Own(server, minerals: 0, others: 14));
        Open(CONTENT_BASE_TYPE.LAB_RENEGADES);
        RiggedScans.Rig(ScanKind.Miss);
        visit.Press(1);
        visit.Game.User.SetMinerals(Tables.HeroLevelUpTable.Values.Min(level => level.mineral));

        visit.Pilot.Tap("btn_Move");
        visit.Pilot.WaitFor($"\"{Words.Of("SCAN_VISUAL_WAITING_MSG")}\"");
        var speech = Speech!;
        visit.AwaitIdle();
        Assert.False(visit.Button.AUTO);

        visit.Pilot.Tap("btn_Move");
        visit.Pilot.WaitFor(nameof(Panel_Lab_Main));
        Assert.True(CSceneModel.Current.TryGetParam(out CLobbySceneData wish));
        Assert.Contains(visit.Game.User.GetUserHero(wish.actor_idx)!.ActorData!.name, speech, StringComparison.Ordinal);
    }

    [Fact]
    public void A_scatter_win_raises_the_ticket_badge_to_the_servers_count_and_leads_to_the_map()
    {
        using var visit = new ScannerVisit(prepare: Penniless);
        visit.SetBetStep(5);
        visit.Start(ScanKind.Scatter);
        visit.AwaitIdle();
        visit.Pilot.Run(1.2f);

        var scanner = visit.Game.Server.SelectUserScanner(visit.Game.User.CurrentScannerIdx)!;
        Assert.Equal($"{scanner.ticket_count}", Count("trs_TicketGoal"));
        visit.Pilot.Tap("btn_Move");
        visit.Pilot.WaitFor("UI_CollectionMap");
    }

    [Theory]
    [InlineData("trs_TicketGoal", "UI_CollectionMap")]
    [InlineData("trs_DrawGoal", "panel_fabricator")]
    [InlineData("trs_HeroGoal", nameof(Panel_Lab_Main))]
    public void A_badge_leads_to_the_room_that_it_shows_or_says_why_that_is_shut(string badge, string room)
    {
        using var visit = new ScannerVisit();

        if (badge != "trs_TicketGoal")
        {
            visit.Pilot.Tap($"{badge}/btn_Badge");
            visit.Pilot.WaitFor(Popup_ToastMessage.Key);
            Open(CONTENT_BASE_TYPE.LAB_RENEGADES);
            Open(CONTENT_BASE_TYPE.FABRICATOR);
        }

        visit.Pilot.Tap($"{badge}/btn_Badge");
        visit.Pilot.WaitFor(room);
    }

    [Fact]
    public void A_single_personas_badge_follows_nobody_but_leads_to_the_personas()
    {
        using var visit = new ScannerVisit(prepare: server =>
        {
            var personas = server.Records.userPersonaRepository;
            personas.Keys.Skip(1).ToList().ForEach(index => personas.Remove(index));
        });

        Open(CONTENT_BASE_TYPE.LAB_RENEGADES);
        visit.Pilot.Tap("trs_PersonaGoal/btn_Badge");
        visit.Pilot.WaitFor("panel_lab_persona");
    }

    [Fact]
    public void The_summary_is_filled_anew_each_time_and_leaves_out_who_is_gone()
    {
        using var visit = new ScannerVisit(prepare: Penniless);
        Open(CONTENT_BASE_TYPE.LAB_RENEGADES);
        visit.Pilot.Tap("btn_Goals");
        visit.Pilot.Run(1.2f);
        Assert.All(["btn_Hero", "btn_Soul", "btn_Fabricator", "btn_CollectionMap"], name => Assert.False(IsUsable(name)));
        visit.Pilot.Strike(Key.Escape);

        var user = visit.Game.User;
        user.SetDNAs(1_000_000);
        user.SetMinerals(50_000_000);
        user.RemoveUserHero(user.UserHeroes[0]);
        visit.Pilot.Tap("btn_Goals");
        visit.Pilot.Run(0.5f);

        Assert.True(IsUsable("btn_Hero") && IsUsable("btn_Soul"));
        Assert.Contains($"and {user.UserHeroes.Count - 1} more", Sight.Find("txt_HeroDesc")!.Get<Label>()!.Text, StringComparison.Ordinal);
        Assert.Null(UiManager.Instance.GetPopup<Popup_Davuzaz_Speech>());

        visit.Pilot.Tap("btn_Soul");
        visit.Pilot.WaitFor(nameof(Panel_Lab_Main));
        Assert.Null(Sight.Find(Popup_MessageBox.Key));

        static bool IsUsable(string name) => Sight.Find(name)!.Get<Button>()!.IsUsable;
    }

    [Theory]
    [InlineData(2, "Gear draws: 2")]
    [InlineData(0, "The hold is full: no room for new gear.")]
    public void Gear_is_a_goal_only_as_far_as_the_hold_has_room_for_it(int room, string told)
    {
        using var visit = new ScannerVisit(prepare: server =>
        {
            Penniless(server);

            while (server.HeroGears.Count() < Tables.ConfigTable12.Data.cargo_max_capacity - room)
                server.AddUserHeroGear(server.HeroGears.First().hgear_id);
        });
        var heard = Listen(visit);

        visit.Game.User.SetEquipBoxes(CGrowthGoalManager.Instance.HeroEquipQty * 5);
        visit.Pilot.Run(9);
        visit.Pilot.Tap("btn_Goals");
        visit.Pilot.Run(0.5f);

        Assert.Equal(room > 0, heard.Contains(Words.Of("SCAN_VISUAL_FAB_GEAR_BUBBLE")));
        Assert.Equal(told, Sight.Find("txt_Gear")!.Get<Label>()!.PlainText);
    }

    private static void Penniless(MockCommonServer server) => Own(server, 0, 0);

    private static void Own(MockCommonServer server, long minerals, long others)
    {
        var user = server.User;
        (user.minerals, user.dnas, user.skill_books, user.special_pieces, user.equip_boxes) = (minerals, others, others, 0, 0);
    }

    private static void Open(CONTENT_BASE_TYPE place) =>
        OfflineSession.SendAtOnce(new CSetContentStatProtocolParameter { content_id = (int)place, is_exposed = true });

    private static string? Count(string badge) => Sight.Find($"{badge}/txt_Count")?.Get<Label>()!.Text;

    private static List<string> Listen(ScannerVisit visit)
    {
        List<string> heard = [];

        visit.Pilot.AfterFrame = () =>
        {
            if (Time.Frame % 10 == 0 && Speech is { } speech && heard.LastOrDefault() != speech)
                heard.Add(speech);
        };

        return heard;
    }
}
