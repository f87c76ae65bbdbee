using Kav;
using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Rules;
using static Game.Tests.Classic.OldLabVisit;
using static Game.Tests.Lab.LabVisit;

namespace Game.Tests.Classic;

/// <summary>What the older lab's cells and lists can do beyond what its screens ask of them.</summary>
public sealed class OldLabCellTests
{
    [Theory]
    [InlineData(true, true, PersonaCellMenuMask.Extract)]
    [InlineData(true, false, PersonaCellMenuMask.Replace)]
    [InlineData(false, true, PersonaCellMenuMask.Replace)]
    [InlineData(false, false, PersonaCellMenuMask.Inject)]
    public void A_persona_is_offered_to_a_hero_by_the_links_of_both(bool isHeroLinked, bool isPersonaLinked, PersonaCellMenuMask offer)
    {
        using var visit = new OldLabVisit();
        var persona = visit.User.UserPersonas.First(persona => (persona.HeroIdx != CUserInfo.NoHero) == isPersonaLinked);
        var partner = isHeroLinked ? visit.User.GetUserHero(persona.HeroIdx) : null;
        var hero = partner ?? visit.User.UserHeroes.First(hero => hero.HasPersona == isHeroLinked);
        var taps = new List<(PersonaCellMenuMask, long)>();

        visit.Tap("tgl_Menu@PERSONAS");
        var cell = Open<CLabPersonaListCellPresenter>();
        cell.Setup(persona, hero.HeroIdx);
        cell.ShowMenu = true;
        visit.Pilot.Run(0.5f);
        cell.ObserveClickInject().Subscribe(idx => taps.Add((PersonaCellMenuMask.Inject, idx))).AddTo(cell);
        cell.ObserveClickExtract().Subscribe(idx => taps.Add((PersonaCellMenuMask.Extract, idx))).AddTo(cell);
        cell.ObserveClickReplace().Subscribe(idx => taps.Add((PersonaCellMenuMask.Replace, idx))).AddTo(cell);

        Assert.Equal([PersonaCellMenuMask.Info, offer], Enum.GetValues<PersonaCellMenuMask>().Where(entry => Shows($"btn_Entry@{entry}")));
        Assert.Equal(offer == PersonaCellMenuMask.Extract, Shows("sp_Injected"));
        visit.Tap($"btn_Entry@{offer}");
        Assert.Equal([(offer, persona.PersonaIdx)], taps);
    }

    [Fact]
    public void The_compact_cell_follows_its_hero_to_the_element_of_a_new_persona()
    {
        using var visit = new OldLabVisit();
        var hero = visit.User.UserHeroes[0];
        var stranger = visit.User.UserPersonas.Last(persona => persona.Element != hero.Element);
        var cell = Template.Instantiate<CLabHeroListPerCellPresenter>(
            LabScreens.AddressOf("UI_LabHeroCompactCell"), CBelowHudPanelModel.GetUIRoot());

        cell.Setup(hero);
        Assert.Equal(hero.Element, cell.ElementType);

        visit.Game.Send(
            new CApplyMountPersonaProtocolParameter { hero_idx = hero.HeroIdx, persona_idx = stranger.PersonaIdx, is_mount = true });
        Assert.Equal(stranger.Element, cell.ElementType);
    }

    [Fact]
    public void The_list_takes_filters_without_a_tap_and_a_gear_that_is_locked_or_worn_can_be_veiled()
    {
        using var visit = new OldLabVisit();
        var list = Open<CLabMainPresenter>();

        list.SetFiltersBySoulDive(ELEMENT_TYPE_12.WATER, SOUL_DIVE_TYPE.NONE);
        Assert.Equal(
            visit.User.UserHeroes.Where(hero => hero is { Element: ELEMENT_TYPE_12.WATER, HasPersona: false })
                .OrderByDescending(hero => hero.GetPower()).Select(hero => hero.HeroIdx),
            list.Object.AllInChildren<CSoulDiveCellPresenter>().Select(cell => cell.GetHeroIndex));

        list.OnLoadList(LabListType.GEARS_HEROES);
        visit.Pilot.Run(0.5f);
        var cells = list.Object.AllInChildren<CHeroGearCellPresenter>();
        cells.ForEach(cell => cell.UpdateDisabledItem());
        Assert.Equal(visit.User.UserHeroGears.Count, cells.Count);
        Assert.All(cells, cell => Assert.Equal(
            cell.HeroGearVO.Locked || cell.HeroGearVO.HeroIdx != CUserInfo.NoHero, cell.IsDisabledSelected));
        Assert.All(cells, cell => Assert.NotEqual(cell.IsDisabledSelected, cell.View.Face.Object.Get<Button>()!.TakesTouches));
    }
}
