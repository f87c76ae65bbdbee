using Kind = Kav.Data.CAMPAIGN_MAP_OBJECT_TYPE_13;

namespace ContentBuilder.Data.Campaign;

/// <summary>What stands on a planet's map: each object as it is found, and as a cleared stage leaves it.</summary>
internal sealed class MapObjectRows(TableSet set, YamlValue planet, int planetNumber)
{
    private int _block;

    public void Add()
    {
        var stages = planet["stages"].Items;

        foreach (var torch in planet["torches"].Items)
            AddObject(Kind.TORCH, PlanetRows.StageNumbered(planet, torch));

        foreach (var stage in stages.Where(stage => stage.Has("crack")))
        {
            var closed = AddObject(Kind.CRACK_IN_SPACETIME, stage, vanishes: true);
            closed.required_ge = set.Rows<CampaignInfinityGadget13Data>()
                .Where(wick => wick.stage_id <= closed.stage_id)
                .Sum(wick => wick.ge);
        }

        foreach (var stage in stages.Where(stage => stage.Has("scanner")))
            AddObject(Kind.SCANNER_UNIT, stage, scanner: stage["scanner"].Int());

        foreach (var stage in stages.Where(stage => stage["kind"].Text("") == "goal"))
            AddObject(Kind.ENERGY_RESPONSE, stage, vanishes: true);
    }

    /// <summary>Answers the row for the cleared stage.</summary>
    private CampaignMapObject13Data AddObject(Kind kind, YamlValue stage, bool vanishes = false, int scanner = 0)
    {
        // Most objects wake when their stage is won; embers burn until then.
        var (before, after) = kind == Kind.ENERGY_RESPONSE ? (1, 0) : (0, 1);
        _block++;

        // The row of grade 0 is what makes a scanner known, and the player's first one is known from the start.
        if (set.Rows<InitScannerTableData>().All(known => known.scan_id != scanner))
            set.Add(stage, Row(before, CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.SPACE_ENTER));

        var cleared = Row(after, CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR);

        cleared.changes = vanishes ? CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13.HIDE : CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13.SHOW;
        set.Add(stage, cleared);
        return cleared;

        CampaignMapObject13Data Row(int grade, CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13 situation) => new()
        {
            object_id = Ids.MapObject(planetNumber, _block),
            seq = (int)situation,
            space_id = planet["id"].Int(),
            stage_id = stage["id"].Int(),
            map_block_no = _block,
            situation = situation,
            type = kind,
            grade = grade,
            uid = scanner,
        };
    }
}
