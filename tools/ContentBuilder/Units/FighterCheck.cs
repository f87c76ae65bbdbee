/*
 * Reports what fighters would lack in play, working from built assets and not from their sources.
 * Check first compares the parameter names in code with the two shared controllers, then loads the
 * tables and goes through the cast. Faults yields the complaints for one fighter, and NamedBy
 * tells it which addresses an event refers to.
 */
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.States;
using Kav.Sound;

namespace ContentBuilder.Units;

/// <summary>
/// Every fighter can do all it knows: its controller has the states, its figure the clips, and what its events name exists.
/// </summary>
public sealed class FighterCheck : IContentCheck
{
    public void Check(CheckContext context)
    {
        var hero = context.Assets.Load<UnitController>(UnitController.AddressOf("Hero"));
        var persona = context.Assets.Load<UnitController>(UnitController.AddressOf("Persona"));

        foreach (var parameter in typeof(UnitParameters).GetFields().Select(field => (string)field.GetValue(null)!))
        {
            // One controller having the parameter is enough; only a name missing from both is
            // reported.
            if (!hero.Parameters.ContainsKey(parameter) && !persona.Parameters.ContainsKey(parameter))
                context.Report($"content/{ControllerStep.Folder}/Hero.yaml", 0, $"The game sets '{parameter}', which no controller has.");
        }

        // Has to come before Fighter.All, which needs the tables loaded.
        Tables.LoadPackaged(fresh: true);

        foreach (var fighter in Fighter.All(context.Content))
        {
            // Events of one clip can share a missing address, so Distinct keeps the same sentence
            // from being reported twice.
            foreach (var fault in Faults(fighter, fighter.Type == EntityType.Persona ? persona : hero, context.Assets).Distinct())
                context.Report(fighter.Record, fault);
        }
    }

    private static IEnumerable<string> Faults(Fighter fighter, UnitController controller, AssetStore assets)
    {
        var figure = assets.TryLoad<FigureModel>($"figure/{fighter.Key}");

        foreach (var move in SkillMove.AllOf(fighter.Data))
        {
            if (controller.Controller.Find(move.State) is null)
                yield return $"The controller {controller.Name} has no state {move.State} for {move.Skill.basicData.name}.";

            // Without a figure the left side is null, which also differs from true, so each move
            // is reported and nothing is thrown.
            if (figure?.Clips.ContainsKey(move.Clip) != true)
                yield return $"Its figure has no clip {move.Clip} for {move.Skill.basicData.name}.";
        }

        string[] files = [fighter.Address.eventHitKey, fighter.Address.eventAfxKey, fighter.Address.eventVfxKey];

        foreach (var each in files.SelectMany(file => assets.Load<EventFile>(file).Events))
        {
            foreach (var address in NamedBy(each.Param).Where(address => address != "" && !assets.Has(address)))
                yield return $"Its clip {each.Clip} needs {address}, which does not exist.";
        }
    }

    /// <summary>
    /// Only addresses returned here are checked. UI_CANVAS effects and unlisted parameter types
    /// give an empty list, so a new event type passes unchecked until it gets a case.
    /// </summary>
    private static string[] NamedBy(object parameter) => parameter switch
    {
        HitEventInfo hit => [hit.strObj, hit.hitEffStrObj, hit.destroyEffStrObj, hit.hitSound],
        EffectEventInfo { ecT.eTT: not EEffectTransformType.UI_CANVAS } effect => [effect.strObj],
        AudioEventInfo sound => [sound.strAudio],
        _ => [],
    };
}
