using Kav.Framework.Sqlite;

namespace Kav.Battle.LocalTables;

/// <summary>The local database's texts in Korean and English. A key may have several rows, one for each line.</summary>
public sealed class Tbl_String : LocalTable<Tbl_String>
{
    private static Dictionary<string, List<Tbl_String>> _byKey = [];

    public string TID = "";
    public string KO = "";
    public string EN = "";

    public string Value => KO;

    protected override string Columns => "TID,KO,EN";

    public static IReadOnlyList<Tbl_String>? GetData(string tid) => _byKey.GetValueOrDefault(tid);

    /// <summary>The key's lines, each with its line break; for an unknown key only the break.</summary>
    public static string GetValue(string key) => string.Join('\n', (GetData(key) ?? []).Select(row => row.Value)) + '\n';

    public override Tbl_String Create(ISQLiteQuery row) =>
        new() { TID = ToString(row, nameof(TID)), KO = ToString(row, nameof(KO)), EN = ToString(row, nameof(EN)) };

    public override string ToString() => $"{GetTableName()}[TID={TID}, KO={KO}, EN={EN}]";

    protected override void Index(List<Tbl_String> rows) =>
        _byKey = rows.GroupBy(row => row.TID).ToDictionary(lines => lines.Key, lines => lines.ToList());
}
