namespace Kav.UserData;

/// <summary>The gear that belongs to a persona; each grade opens another stat line.</summary>
public sealed class CUserPersonaGearVO
{
    public long PgearIdx;
    public int PgearId;
    public int GroupId;
    public long PersonaIdx = -1;
    public int Grade;

    public ItemData2TableData? ItemData =>
        Tables.ItemData2Table.Values.FirstOrDefault(item => item.group_id == GroupId && (int)item.grade == Grade)
        ?? MissingRow.Note<ItemData2TableData>($"ItemDataTable 에 위인 장비 Id : {PgearId} 데이터가 없습니다.");

    public int GradeupId => ItemData?.grade_up_id ?? 0;

    public ItemGradeUpTableData? ItemGradeUpData => Tables.ItemGradeUpTable[GradeupId]
        ?? MissingRow.Note<ItemGradeUpTableData>($"ItemGradeUpTable 에 위인 등급업Id : {GradeupId} 데이터가 없습니다.");

    public IEnumerable<ItemPersonaStatOperationTableData> ItemPersonaStatOperation =>
        Tables.ItemPersonaStatOperationTable.Values.Where(line => line.group_id == GroupId);

    /// <summary>The lines that count at the gear's grade.</summary>
    public IEnumerable<ItemPersonaStatOperationTableData> OpenLines => ItemPersonaStatOperation.Where(line => line.IsOpenAt(Grade));

    /// <summary>Every line, open or not.</summary>
    public List<(string Factor, int Stat)> OptionStat => [.. ItemPersonaStatOperation.Select(line => (line.function_factor, line.stat))];

    public bool IsMaxGrade => ItemPersonaStatOperation.LastOrDefault()?.open_value == Grade;
}
