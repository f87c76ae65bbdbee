using Engine.Hosting;
using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;

namespace Game.Tests.Journey;

// The lab: the first five heroes are the squad, and all that can be paid goes to them, the weakest first.
internal sealed partial class Traveller
{
    private static IEnumerable<CUserHeroVO> Squad => User.UserHeroes.OrderBy(hero => hero.HeroIdx).Take(Limits.SquadSize);

    private static IEnumerable<CUserPersonaVO> Partners =>
        Squad.Select(hero => User.GetUserPersonaByHeroIdx(hero.HeroIdx)).OfType<CUserPersonaVO>();

    private static LabPage Page => Panel_Lab_Main.Current!.Page!;

    private void Grow()
    {
        while (HasTime && IsOpen(CONTENT_OPEN_TYPE.LAB) && Wishes().FirstOrDefault() is { } wish)
        {
            var before = Server.ModelText.Of(User);

            Enter(ContentType.Lab, "panel_lab_main");
            wish.Fulfil();
            Agree();
            Settle();

            if (Server.ModelText.Of(User).SequenceEqual(before))
                throw Fault($"'{wish.Deed}' has changed nothing");

            Did(wish.Deed);
        }
    }

    /// <summary>What can be done right now, the most useful first.</summary>
    private IEnumerable<Wish> Wishes()
    {
        foreach (var hero in Squad.Where(hero => !hero.HasPersona))
        {
            var free = User.UserPersonas.Where(persona => persona.HeroIdx == CUserInfo.NoHero);

            if (free.MaxBy(persona => SoulLink.Bond(hero, persona).Percent) is { } best)
                yield return new("link", () => Link(hero, best));
        }

        foreach (var hero in Squad.Where(hero => AutoEquip.Choose(hero.HeroIdx).Count > 0))
            yield return new("equip", () => Buy(LabActor.Of(hero)!, LAB_CATEGORY.GEARS, "btn_AutoEquipGear"));

        var weakest = Squad.MinBy(hero => hero.Level)!;

        var last = Squad.Where(hero => hero.Level == weakest.Level).ToList();

        if (last.Count > 1 && BulkPrices.CanBeBought(BulkPrices.Of(last, weakest.Level + 1)))
            yield return new("heroes together", () => RaiseTogether([.. last.Select(hero => LabActor.Of(hero)!)]));

        if (GrowthPrices.NextLevel(weakest) is { IsAffordable: true })
            yield return new("hero level", () => Buy(LabActor.Of(weakest)!, LAB_CATEGORY.LEVEL, "btn_LevelUp"));

        // Minerals are kept for a hero's level that lacks nothing else.
        if (GrowthPrices.NextLevel(weakest) is { } saved && saved[1].Missing == 0)
            yield break;

        var behind = Partners.Where(persona => persona.Level < weakest.Level).GroupBy(persona => persona.Level).MinBy(group => group.Key)?.ToList();

        if (behind?.Count > 1 && BulkPrices.CanBeBought(BulkPrices.Of(behind, behind[0].Level + 1)))
            yield return new("personas together", () => RaiseTogether([.. behind.Select(persona => LabActor.Of(persona)!)]));

        foreach (var persona in Partners.OrderBy(persona => persona.Level))
        {
            var actor = LabActor.Of(persona)!;
            var skill = User.UserPersonaSkills.First(owned => owned.PersonaIdx == persona.PersonaIdx && owned.PskillId == actor.Skill!.id);

            if (persona.Level < weakest.Level && GrowthPrices.NextLevel(persona) is { IsAffordable: true })
                yield return new("persona level", () => Buy(actor, LAB_CATEGORY.LEVEL, "btn_LevelUp"));

            if (GrowthPrices.NextLevel(skill) is { IsAffordable: true })
                yield return new("skill level", () => Buy(actor, LAB_CATEGORY.SKILL, "btn_LevelUp"));

            if (GrowthPrices.NextGrade(persona.PersonaGear!) is { IsAffordable: true })
                yield return new("shade grade", () => Buy(actor, LAB_CATEGORY.GEARS, "btn_GradeUp"));
        }

        foreach (var gear in Squad.SelectMany(hero => User.GetUserHeroGearsByHeroIdx(hero.HeroIdx)).OrderBy(gear => gear.Level))
        {
            if (GrowthPrices.NextLevel(gear) is { IsAffordable: true })
                yield return new("gear level", () => Raise(gear));
        }
    }

    private void Buy(LabActor actor, LAB_CATEGORY tab, string button)
    {
        if (Page.Actor!.Kind != actor.Kind)
            Tap($"tgl_Actor@{actor.Kind}");

        if (Page.CurrentActorIdx != actor.Idx)
        {
            Tap("btn_View");

            if (CanTap($"panel_lab_actorlist/\"{actor.Name}\""))
                Press($"panel_lab_actorlist/\"{actor.Name}\"");
            else
                Press("panel_lab_actorlist/btn_Close");
        }

        Repeat(() => Tap("panel_lab_main/btn_Next"), () => Page.CurrentActorIdx == actor.Idx, actor.Name);

        if (Page.CurrentMenu != tab)
            Tap($"tgl_Menu@{tab}");

        Tap(button);
    }

    private void RaiseTogether(List<LabActor> actors)
    {
        Buy(actors[0], LAB_CATEGORY.LEVEL, "btn_EasyUp");
        actors.ForEach(actor => Press($"popup_messagebox/\"{actor.Name}\""));
        Press("\"Next\"");
        Press("btn_Plus");
        Press("popup_messagebox/btn_Comp#2");
        Await(() => Sight.All("popup_messagebox/btn_Comp").Count == 1, "their gains", move: () => { });
    }

    private void Raise(CUserHeroGearVO gear)
    {
        var slot = $"grp_Slot@{(ITEM_MOUNT_CATEGORY_TYPE)gear.Category}/btn_Gear";

        Buy(LabActor.Find(ACTOR_TYPE.HERO, gear.HeroIdx)!, LAB_CATEGORY.GEARS, slot);
        Tap("btn_LevelUp_Gear");
        Agree();
        Tap("btn_Close_Gear");
    }

    private void Link(CUserHeroVO hero, CUserPersonaVO persona)
    {
        Buy(LabActor.Of(hero)!, LAB_CATEGORY.LEVEL, "btn_SoulDive");
        Settle();
        Repeat(() => Tap("btn_Next_P"), () => OnScreen<Panel_SoulDive>()[0].PersonaIdx == persona.PersonaIdx, "the persona");
        Tap("panel_souldive/btn_SoulDive");
        Agree();
        Tap("btn_Back");
    }

    private sealed record Wish(string Deed, Action Fulfil);
}
