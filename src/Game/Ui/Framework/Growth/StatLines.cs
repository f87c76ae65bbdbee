namespace Kav.Ui.Framework;

/// <summary>How a stat line of gear reads. Rates, kept in ten-thousandths, read as percent: 2% must not look like 200.</summary>
public static class StatLines
{
    private const string LockedColor = "#99A5AE";
    private const string RisingColor = "good";
    private const float PointsPerPercent = 100;

    /// <summary>The name and value of a line of a persona's gear.</summary>
    public static (string Name, string Value) Of(ItemPersonaStatOperationTableData line) => (
        RewardUtil.GetFunctionFactorNm(line.function_factor),
        IsRate(line.function_factor) ? Percent(line.stat) : CMiscFunc.ChangeNumberToString(line.stat));

    /// <summary>The name and value of a line of a persona's gear, both grey until the gear's grade opens it.</summary>
    public static (string Name, string Value) Of(ItemPersonaStatOperationTableData line, long personaIdx)
    {
        var (name, value) = Of(line);
        var grade = CUserInfo.Instance.GetUserPersonaGearByPersonaIdx(personaIdx)?.Grade ?? 0;

        return line.IsOpenAt(grade) ? (name, value) : (Greyed(name), Greyed(value));
    }

    /// <summary>The value of a stat of hero gear that is shown as a reward.</summary>
    public static string Value(ItemStatOperation2TableData line) =>
        IsRate(line.function_factor) ? Percent((int)line.function_value) : $"{(long)line.function_value:N0}";

    /// <summary>The value of a main option of hero gear.</summary>
    public static string Value(string factor, int value, string format = "0") =>
        IsRate(factor) ? Percent(value) : value.ToString(format);

    /// <summary>What a level-up has made of a main option, in brackets and in the colour of its direction.</summary>
    public static string Change(string factor, int before, int after)
    {
        var text = CMiscFunc.GenerateIncrementStat(before, after, RisingColor);

        return IsRate(factor) ? text.Replace($"{CMiscFunc.ChangeNumberToString(after - before)})", $"{Percent(after - before)})") : text;
    }

    private static bool IsRate(string factor) => Tables.FunctionFactorTable[factor]?.parameter == FUNCTION_FACTOR_PARAMETER_TYPE.MUL;

    private static string Percent(int points) => $"{points / PointsPerPercent}%";

    private static string Greyed(string text) => $"<color={LockedColor}>{text}</color>";
}
