using Game.Tests.Draws;
using Game.Tests.Server;
using Kav;
using Kav.DevTools.Samples;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab;
using Kav.Features.Lab.Wizard;
using Kav.Features.Shop;
using static Game.Tests.Cargo.HoldVisit;

namespace Game.Tests.Cargo;

public sealed class PaymentTests
{
    private static readonly string[] SignsOfSuccess =
        ["txt_Green_01", "txt_Green_ATK", "btn_Done", "txt_AddValue", "txt_Change", "fx_Learned", "sp_Gage", "POP_ShopSuccess"];

    [Theory]
    [InlineData("gear", "btn_LevelUp_Gear")]
    [InlineData("gear", "btn_Unlcok")]
    [InlineData("gear", "tgl_Decomposition btn_AutoSelect btn_Decomposition btn_Comp")]
    [InlineData("box", "btn_OpenBox")]
    [InlineData("choice", "btn_Item btn_OpenBox btn_Get")]
    [InlineData("wizard", "btn_Plus btn_Comp#2")]
    [InlineData("lab", "btn_LevelUp")]
    [InlineData("lab", "tgl_Menu@GEARS btn_AutoEquipGear")]
    [InlineData("lab", "tgl_Actor@PERSONA btn_ZodiacChange btn_Comp")]
    [InlineData("lab", "btn_SoulDive btn_Next_P btn_SoulDive btn_Comp")]
    [InlineData("shop", "btn_Buy#7")]
    public void A_lost_reply_shows_no_success_changes_nothing_and_leaves_its_dialog_within_reach(string place, string taps)
    {
        using var visit = new HoldVisit();
        using var log = new LogRecorder();
        GoTo(visit, place);
        visit.Tap(taps.Split(' ')[..^1]);
        var before = ModelText.Of(visit.User);

        SpendingVisit.Tamper(result => result.res = null);
        visit.Tap(taps.Split(' ')[^1]);

        for (var look = 0; look < 10; look++)
        {
            Assert.DoesNotContain(SignsOfSuccess, Shows);
            visit.Pilot.Run(0.2f);
        }

        Assert.Equal(before, ModelText.Of(visit.User));
        visit.Pilot.Tap("popup_system/btn_Comp");
        visit.Pilot.WaitUntilGone("popup_system");
        visit.Settle();
        Assert.Empty(log.Errors);
    }

    [Theory]
    [InlineData("gear", "tgl_Decomposition btn_AutoSelect btn_Decomposition btn_Comp")]
    [InlineData("box", "btn_OpenBox")]
    [InlineData("choice", "btn_Item btn_OpenBox btn_Get")]
    [InlineData("wizard", "btn_Plus btn_Comp#2")]
    [InlineData("lab", "tgl_Actor@PERSONA btn_ZodiacChange btn_Comp")]
    [InlineData("shop", "btn_Buy#7")]
    public void A_double_click_sends_one_command(string place, string taps)
    {
        foreach (var gap in (float[])[0, 0.1f, 0.2f])
        {
            using var visit = new HoldVisit();
            GoTo(visit, place);
            visit.Tap(taps.Split(' ')[..^1]);
            visit.Pilot.Run(1);
            var (button, sent) = (visit.Pilot.Reach(taps.Split(' ')[^1]), new List<int>());

            SpendingVisit.Tamper(result => sent.Add(result.cmd));
            visit.Pilot.TapAt(button);
            visit.Pilot.Run(gap);
            visit.Pilot.TapAt(button);
            visit.Pilot.Run(1);

            Assert.Single(sent);
        }
    }

    [Theory]
    [InlineData("Escape")]
    [InlineData("\"Close\"")]
    public void Whoever_closes_the_plain_wizards_question_pays_nothing(string way)
    {
        using var visit = new HoldVisit();
        visit.EnterWizard(() => Piece_EasyUp.Open(new()), [0]);
        visit.Tap("btn_Plus");
        var before = Server.ModelText.Of(visit.User);

        visit.Tap("\"Level up\"");
        visit.Pilot.Reach("popup_system/btn_Comp");

        if (way == "Escape")
            visit.Pilot.Strike(Key.Escape);
        else
            visit.Pilot.Tap($"popup_system/{way}");

        visit.Pilot.Run(1);
        Assert.Equal(before, Server.ModelText.Of(visit.User));
    }

    private static void GoTo(HoldVisit visit, string place)
    {
        LabPlayers.SkipGuides();

        switch (place)
        {
            case "gear":
                visit.TapEntry(entry => entry.hGearVO!.Level == 1);
                break;

            case "box" or "choice":
                var box = SampleHold.BoxOf(place == "box" ? LOOTBOX_TYPE.RANDOM : LOOTBOX_TYPE.SELECT);
                visit.Tap("tgl_Mic");
                visit.TapEntry(entry => entry.itemVO?.ItemId == box);
                visit.Tap("btn_Open");
                break;

            case "wizard":
                visit.EnterWizard(Piece_EasyUp_Hero.Open, [0]);
                break;

            case "lab":
                visit.Cargo.OnHide();
                var linked = visit.User.UserHeroes.First(hero => hero.HasPersona);
                visit.Pilot.Finish(Panel_Lab_Main.Open(new() { actor_idx = linked.HeroIdx }));
                MascotAnnouncer.Dismiss();
                break;

            default:
                Panel_Shop.Open();
                break;
        }

        visit.Pilot.Run(0.6f);
    }
}
