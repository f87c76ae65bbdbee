namespace Kav.Data;

/// <summary>What opens each part of the game.</summary>
public sealed class ContentOpenTable() : Table<int, ContentOpenTableData>("id")
{
    public ContentOpenTableData? FindByContentType(CONTENT_OPEN_TYPE type) => Values.FirstOrDefault(row => row.type == type);
}

/// <summary>One part of the game that can be locked.</summary>
public sealed class ContentOpenTableData
{
    public int id;
    public CONTENT_OPEN_TYPE type;
    public string name = "";
    public CONTENT_OPEN_CONDITION condition;

    /// <summary>The stage to clear, or the <see cref="CONTENT_BASE_TYPE"/> to enter.</summary>
    public int condition_value;
}

/// <summary>The guides shown on a first visit.</summary>
public sealed class ContentGuideTable() : Table<int, ContentGuideTableData>("id")
{
    public ContentGuideTableData? FindByContentType(CONTENT_BASE_TYPE type) => Values.FirstOrDefault(row => row.type == type);
}

/// <summary>One guide; a detail id of 0 means that it has no pages.</summary>
public sealed class ContentGuideTableData
{
    public int id;
    public CONTENT_BASE_TYPE type;
    public string title = "";
    public int detail_id;
}

/// <summary>The pages of the guides.</summary>
public sealed class ContentGuideDetailTable() : MultipleKeyTable<ContentGuideDetailTableData>("detail_id", "index")
{
    public ContentGuideDetailTableData[] FindByDetailId(int detailId) => [.. Values.Where(row => row.detail_id == detailId)];
}

/// <summary>One page.</summary>
public sealed class ContentGuideDetailTableData
{
    public int detail_id;
    public int index;
    public string desc = "";
}

/// <summary>The parts of the game that can be locked.</summary>
public enum CONTENT_OPEN_TYPE
{
    NONE = 0,
    CAMPAIGN = 1,
    SCANNER = 2,
    SHOP = 3,
    LAB = 4,
    FABRICATOR = 5,
    CARGO = 6,
    BATTLE_MODE = 7,
    COLLECTION = 8,
    ATTENDANCE = 9,
    MISSION = 10,
}

/// <summary>What opens a part of the game.</summary>
public enum CONTENT_OPEN_CONDITION
{
    NONE = 0,
    STAGE_CLEAR = 1,
    CONTENT_ENTER = 2,
    PREPARING = 3,
}

/// <summary>The places whose first visit is remembered.</summary>
public enum CONTENT_BASE_TYPE
{
    NONE = 0,
    CAMPAIGN = 1,
    BRIDGE = 2,
    COLLECTION_MAP = 3,
    SCANNER = 4,
    CARGO = 5,
    LAB_RENEGADES = 6,
    LAB_SOULS = 7,
    SOULDIVE = 8,
    FABRICATOR = 9,
    SHOP = 10,
}
