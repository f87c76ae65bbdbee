using Engine.Assets.Pictures;
using Kav.Features.Campaign;

namespace ContentBuilder.Data.Rules;

/// <summary>The figures, pictures, effects and sounds that rows name.</summary>
internal sealed class AddressRules : TableRules
{
    private const string DrawnForWarp = "; art/paintings/warp.yaml draws the planets, and art/aliases.yaml gives them their ids";

    protected override void Check()
    {
        RequireAssets<ActorBasicTableData>(actor => $"figure/{actor.repository}");
        RequireAssets<ActorBasicTableData>(hero => $"hero/{hero.icon}", "hero_basic");
        RequireAssets<ActorBasicTableData>(persona => $"persona/{persona.icon}", "persona_basic");
        RequireAssets<ActorBasicTableData>(monster => $"monster/{monster.icon}", "monster_basic");
        RequireAssets<CutInstallPrologueData>(picture => $"InstallPrologue/{picture.image_name}");
        RequireAssets<CampaignStage13Data>(stage => $"ui/textures/loading/{stage.theme_id}");
        RequireAssets<CampaignStageBattleMap15Data>(map => $"arena/{map.map_id}");
        RequireAssets<ItemData2TableData>(item => $"item/{item.icon}", hint: "; art/icons/items.yaml draws them");
        RequireAssets<SkillDataBasicTableData>(
            skill => skill.icon == "" ? null : $"skill/{skill.icon}", hint: "; 'look:' borrows another skill's");
        RequireAssets<SkillEffectBasicTableData>(effect => $"buff/{effect.icon}");
        RequireAssets<SkillVisualEffectTableData>(look => look.path);
        RequireAssets<SkillProjectileBasicTableData>(projectile => projectile.resources);
        RequireAssets<SkillGroundObjectBasicTableData>(ground => ground.resources);
        RequireAssets<CutInstallPrologueData>(picture => $"effects/afx/VOICE/Prologue/{picture.voice}");

        RequireAssets<CampaignSpace13Data>(
            planet => CCampaignSceneBase.GroundOf(planet.space_id), hint: "; ui/campaign has a map_*.xml for each planet");

        foreach (var (state, isWon) in new[] { (WarpPlanetState.Off, false), (WarpPlanetState.On, false), (WarpPlanetState.On, true) })
            RequireAssets<CampaignSpace13Data>(planet => CWarpPlanetView.AddressOf(planet.space_id, state, isWon), hint: DrawnForWarp);

        foreach (var planet in Rows<CampaignSpace13Data>())
            RequireSpots(planet);
    }

    private void RequireSpots(CampaignSpace13Data planet)
    {
        var address = $"map/{planet.space_id}";
        var spots = Assets.TryLoad<Picture>(address)?.Spots;

        foreach (var stage in Rows<CampaignStage13Data>().Where(stage => stage.space_id == planet.space_id))
            RequireSpot(stage, stage.title3);

        foreach (var (row, spot) in CampaignMapGround.SpotsOf(Rows<CampaignMapObject13Data>().Where(row => row.space_id == planet.space_id)))
            RequireSpot(row, spot);

        void RequireSpot(object row, string spot) =>
            Require(spots?.ContainsKey(spot) == true, row, $"The picture '{address}' has no spot '{spot}'.");
    }

    private void RequireAssets<T>(Func<T, string?> addressOf, string? file = null, string hint = "")
        where T : notnull
    {
        foreach (var row in Rows<T>(file))
        {
            if (addressOf(row) is { } address)
                Require(Assets.Has(address), row, $"There is no asset '{address}'{hint}.");
        }
    }
}
