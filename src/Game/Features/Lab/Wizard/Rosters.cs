using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.Wizard;

/// <summary>A hero or persona in the wizard's grid, with the level it had when the wizard opened.</summary>
internal sealed record Candidate(long Index, int Level, bool IsMaxLevel, ActorCell Cell);

/// <summary>All that differs between raising heroes and raising personas.</summary>
internal interface IRoster
{
    ACTOR_TYPE Kind { get; }

    /// <summary>"heroes" or "personas", for the wizard's sentences.</summary>
    string Word { get; }

    int LevelCap { get; }

    /// <summary>Makes a cell for each one that the player owns, the strongest first.</summary>
    IEnumerable<Candidate> Deal(SceneObject grid);

    Price CostOf(IEnumerable<long> indexes, int level);

    GameStatForUI StatsOf(long index);

    /// <summary>Sends the command. Answers the reply and those whom it names, or null if it failed.</summary>
    Task<(LevelUpResponse Reply, long[] Raised)?> Raise(ILifetime sender, long[] indexes, int level);
}

internal sealed class HeroRoster : IRoster
{
    public ACTOR_TYPE Kind => ACTOR_TYPE.HERO;

    public string Word => Words.Of("COMMON_HEROES_TEXT");

    public int LevelCap => Tables.ConfigTable12.Data.hero_max_level;

    public IEnumerable<Candidate> Deal(SceneObject grid)
    {
        foreach (var hero in LabOrder.Heroes())
        {
            var cell = Template.Instantiate<GridItem_HeroCell>("ui/griditem/griditem_herocell", grid);

            cell.SetData(new GridModel_HeroCell { heroVO = hero });
            yield return new(hero.HeroIdx, hero.Level, hero.IsMaxLevel, cell);
        }
    }

    public Price CostOf(IEnumerable<long> indexes, int level) =>
        BulkPrices.Of(indexes.Select(index => CUserInfo.Instance.GetUserHero(index)!), level);

    public GameStatForUI StatsOf(long index) => GameStatForUI.CreateWithHeroIdx(index, withPersona: true);

    public async Task<(LevelUpResponse, long[])?> Raise(ILifetime sender, long[] indexes, int level) =>
        await sender.Buy(new CApplyBulkLevelupHeroProtocolParameter { hero_idx = indexes, target_level = level }) is { } reply
            ? (reply, reply.hero_idx)
            : null;
}

internal sealed class PersonaRoster : IRoster
{
    public ACTOR_TYPE Kind => ACTOR_TYPE.PERSONA;

    public string Word => Words.Of("COMMON_PERSONAS_TEXT");

    public int LevelCap => Tables.ConfigTable12.Data.persona_max_level;

    public IEnumerable<Candidate> Deal(SceneObject grid)
    {
        foreach (var persona in LabOrder.Personas())
        {
            var cell = Template.Instantiate<GridItem_PersonaCell>("ui/griditem/griditem_personacell", grid);

            cell.SetData(new GridModel_PersonaCell { personaVO = persona });
            yield return new(persona.PersonaIdx, persona.Level, persona.IsMaxLevel, cell);
        }
    }

    public Price CostOf(IEnumerable<long> indexes, int level) =>
        BulkPrices.Of([.. indexes.Select(index => CUserInfo.Instance.GetUserPersona(index)!)], level);

    public GameStatForUI StatsOf(long index) => GameStatForUI.CreateWithOnlyPersonaIdx(index);

    public async Task<(LevelUpResponse, long[])?> Raise(ILifetime sender, long[] indexes, int level) =>
        await sender.Buy(new CApplyBulkLevelupPersonaProtocolParameter { persona_idx = indexes, target_level = level }) is { } reply
            ? (reply, reply.persona_idx)
            : null;
}
