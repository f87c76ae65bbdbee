using System.Text.RegularExpressions;

namespace Kav.Ui.Framework;

/// <summary>The names of resources, and texts of the string table whose placeholders are filled from a row or a value.</summary>
public static partial class ResourceBundle
{
    private const string NotFound = "Not found key: {key}";

    /// <summary>Where the string table has a currency's name; null for what is no currency.</summary>
    public static string? NameKeyOf(USER_RESOURCE_TYPE_12 type) => WordOf(type) is { } word ? $"ASSET_{word}_NAME" : null;

    public static string GetRewardName(USER_RESOURCE_TYPE_12 type) =>
        NameKeyOf(type) is { } key ? Text(key) : "Unknown Resrouce Name";

    /// <summary>The name as it stands behind an amount: "2 Minerals", but "1 Mineral".</summary>
    public static string GetRewardName(USER_RESOURCE_TYPE_12 type, long amount) =>
        (amount == 1 ? Words.Find($"ASSET_{WordOf(type)}_ONE") : null) ?? GetRewardName(type);

    public static string GetRewardDescription(USER_RESOURCE_TYPE_12 type) =>
        WordOf(type) is { } word ? Text($"ASSET_{word}_DESC") : "Unknown Resrouce Description";

    public static string GetRewardName(CAMPAIGN_REWARD_TYPE_13 type) => GetRewardName((USER_RESOURCE_TYPE_12)type);

    public static string GetRewardDescription(CAMPAIGN_REWARD_TYPE_13 type) => GetRewardDescription((USER_RESOURCE_TYPE_12)type);

    /// <summary>Each "{name}" becomes the row's field of that name.</summary>
    public static string GetStringTableWithValue(string tableKey, object? dataTableRow, TextOptions txtOptions = TextOptions.Default)
    {
        if (dataTableRow is null || Words.Find(tableKey) is not { } text)
            return Text(tableKey);

        return Fill(text, name =>
        {
            var value = dataTableRow.GetType().GetField(name)?.GetValue(dataTableRow);

            return txtOptions == TextOptions.Default ? $"{value}" : CUIFunc.ConvertTextToOption(Convert.ToInt64(value), txtOptions);
        });
    }

    /// <summary>Every placeholder becomes the value, whatever its name.</summary>
    public static string GetStringTableWithStringValue(string tableKey, string value) =>
        Words.Find(tableKey) is { } text ? Fill(text, _ => value) : NotFound;

    internal static string Fill(string text, Func<string, string> valueOf) =>
        Placeholder().Replace(text, match => valueOf(match.Groups[1].Value));

    private static string Text(string key) => Words.Find(key) ?? NotFound;

    private static string? WordOf(USER_RESOURCE_TYPE_12 type) => type switch
    {
        USER_RESOURCE_TYPE_12.Minerals => "MINERAL",
        USER_RESOURCE_TYPE_12.Fuels => "FUEL",
        USER_RESOURCE_TYPE_12.SkillBooks => "SKILLBOOK",
        USER_RESOURCE_TYPE_12.EquipBoxes => "GEARBOX",
        USER_RESOURCE_TYPE_12.SpecialPieces => "SPIRIT",
        USER_RESOURCE_TYPE_12.DNAs => "DNA",
        USER_RESOURCE_TYPE_12.GE => "GE",
        USER_RESOURCE_TYPE_12.Jackpot => "JACKPOT",
        USER_RESOURCE_TYPE_12.InfinityGadgets => "EVERWICK",
        USER_RESOURCE_TYPE_12.Stars => "STARS",
        USER_RESOURCE_TYPE_12.Trophies => "TROPHIES",
        USER_RESOURCE_TYPE_12.SliceFileDisk => "DISKS",
        _ => null,
    };

    [GeneratedRegex("{(.*?)}")]
    private static partial Regex Placeholder();
}
