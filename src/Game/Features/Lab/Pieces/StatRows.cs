namespace Kav.Features.Lab;

/// <summary>Whether a stat line of hero gear is a main one, which grows with the gear's level.</summary>
public enum GearStatType
{
    NONE,
    MAIN,
    OPTION,
}

public sealed class Data_PieceStatInfo : ISetData
{
    public GearStatType type;

    /// <summary>The key of the factor, and its value.</summary>
    public KeyValuePair<string, float> stat;

    public CUserHeroGearVO? hgearVO;

    /// <summary>The record follows a level-up of the gear that the row showed last.</summary>
    public bool isUpdate;

    /// <summary>How a number that is no rate is written.</summary>
    public string format = "0";
}

/// <summary>One main option of a hero gear, with what the last level-up has added.</summary>
public sealed class Piece_Stat_Info : UiPiece
{
    private int m_currentValue;

    private Label txt_Stat_01 = null!;
    private Label txt_Number_01 = null!;
    private Label txt_Green_01 = null!;

    public bool VisibleIncrement
    {
        set => txt_Green_01.SetActive(value);
    }

    public override void SetData(ISetData data)
    {
        var row = (Data_PieceStatInfo)data;
        var (factor, before) = (row.stat.Key, m_currentValue);

        m_currentValue = (int)row.stat.Value;
        txt_Stat_01.Text = RewardUtil.GetFunctionFactorNm(factor);
        txt_Number_01.Text = StatLines.Value(factor, m_currentValue, row.format);

        if (row.type == GearStatType.OPTION)
            return;

        VisibleIncrement = row.isUpdate;

        if (row.isUpdate)
            txt_Green_01.Text = StatLines.Change(factor, before, m_currentValue);
    }
}

public sealed class Data_PieceStatOptionInfo : ISetData
{
    public required ItemPersonaStatOperationTableData personaStat;
    public long persona_idx;
    public bool is_update;
}

/// <summary>One stat line of a persona's gear, grey until the gear's grade opens it.</summary>
public sealed class Piece_StatOption_Info : UiPiece
{
    private Label txt_StatName = null!;
    private Label txt_StatValue = null!;

    public override void SetData(ISetData data)
    {
        var row = (Data_PieceStatOptionInfo)data;

        (txt_StatName.Text, txt_StatValue.Text) = StatLines.Of(row.personaStat, row.persona_idx);
    }
}
