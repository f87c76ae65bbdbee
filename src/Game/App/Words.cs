namespace Kav.App;

/// <summary>The string table for those who may need it before it is loaded.</summary>
internal static class Words
{
    public static string Of(string key, params ReadOnlySpan<object?> arguments) => Tables.ClientStringTable?.Get(key, arguments) ?? key;

    public static string Or(string key, string fallback) => Tables.ClientStringTable?[key]?.value ?? fallback;

    public static string OfError(KAV_COMMON_EXCEPTION_ERROR_CODE code) =>
        Or($"KAV_COMMON_EXCEPTION_ERROR_CODE_{(int)code}", Enum.GetName(code) ?? Of("TITLE_NETWORKERROR_POPUP_DESC_1"));
}
