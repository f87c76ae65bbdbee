namespace Kav.Data;

/// <summary>The torches, cracks and scanners on the planets' maps.</summary>
public sealed class CampaignMapObjectTable13() : MultipleKeyTable<CampaignMapObject13Data>("object_id", "seq")
{
    public CampaignMapObject13Data[] FindBySpaceId(int spaceId) => [.. Values.Where(row => row.space_id == spaceId)];

    public CampaignMapObject13Data[] FindByStageId(int stageId) => [.. Values.Where(row => row.stage_id == stageId)];

    /// <summary>The stage whose first win opens a scanner.</summary>
    public CampaignStage13Data? OpenerOf(int scannerId) => Tables.CampaignStageTable13[Values
        .FirstOrDefault(row => row.uid == scannerId && row.situation == CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR)?.stage_id ?? 0];

    public int GetCrackRequiredGeBySpaceId(int spaceId) => Values.FirstOrDefault(row => row.space_id == spaceId && row is
    {
        type: CAMPAIGN_MAP_OBJECT_TYPE_13.CRACK_IN_SPACETIME,
        situation: CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR,
    })?.required_ge ?? 0;
}

/// <summary>One state of a map object, and what brings it about.</summary>
public sealed class CampaignMapObject13Data
{
    public int object_id;
    public int seq;
    public int space_id;
    public int stage_id;
    public int map_block_no;
    public CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13 situation;
    public CAMPAIGN_MAP_OBJECT_TYPE_13 type;
    public int grade;
    public CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13 changes;
    public int required_ge;

    /// <summary>The scanner's id, if the object is one.</summary>
    public int uid;

    /// <summary>A copy of the row that stands on another block.</summary>
    public CampaignMapObject13Data OnBlock(int block)
    {
        var copy = (CampaignMapObject13Data)MemberwiseClone();
        copy.map_block_no = block;
        return copy;
    }
}

/// <summary>The Everwicks that lie on stages.</summary>
public sealed class CampaignInfinityGadgetTable13() : Table<int, CampaignInfinityGadget13Data>("ig_id")
{
    public CampaignInfinityGadget13Data[] FindBySpaceId(int spaceId) => [.. Values.Where(row => row.space_id == spaceId)];

    public CampaignInfinityGadget13Data[] FindByStageId(int stageId) => [.. Values.Where(row => row.stage_id == stageId)];
}

/// <summary>One Everwick and the GE in it.</summary>
public sealed class CampaignInfinityGadget13Data
{
    public int ig_id;
    public string name = "";
    public int space_id;
    public int seq;
    public int ge;
    public int stage_id;
}

/// <summary>When a map object changes.</summary>
public enum CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13
{
    SPACE_ENTER = 0,
    STAGE_CLEAR = 1,
}

/// <summary>The kinds of map object.</summary>
public enum CAMPAIGN_MAP_OBJECT_TYPE_13
{
    NONE = 0,
    TORCH = 1,
    CRACK_IN_SPACETIME = 2,
    SCANNER_UNIT = 3,
    ENERGY_RESPONSE = 4,
}

/// <summary>What becomes of a map object.</summary>
public enum CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13
{
    SHOW = 0,
    HIDE = 1,
}
