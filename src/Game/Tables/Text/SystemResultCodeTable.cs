namespace Kav.Data;

/// <summary>Texts for the server's result codes.</summary>
public sealed class SystemResultCodeTable() : Table<int, SystemResultCodeTableData>("uid");

/// <summary>The text of one result code.</summary>
public sealed class SystemResultCodeTableData
{
    public int uid;
    public string value = "";
}
