namespace Kav.Data;

/// <summary>The one wording for a row that a cost needs and its table lacks.</summary>
internal static class MissingRow
{
    public static KeyNotFoundException Error(string table, string key) => new($"{table} 테이블에 {Marked(key)} 이(가) 존재하지 않습니다.");

    /// <summary>Notes that a table lacks the row of a record that the player holds, and answers null in its place.</summary>
    public static T? Note<T>(string news) where T : class
    {
        CLogger.LogError(news);
        return null;
    }

    public static string Marked(string key) => $"<color=green><size=20>{key}</size></color>";
}
