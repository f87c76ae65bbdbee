namespace Kav.Data;

/// <summary>A table as the loaders see it, whatever its rows are.</summary>
public interface ITable
{
    /// <summary>Fills the table from the whole JSON text of its file. Safe on a worker thread.</summary>
    void OnLoad(string tableName, string text);

    /// <summary>Fills the table from tab-separated text.</summary>
    void OnLoadCSV(string tableName, string text);

    /// <summary>Empties the table in place.</summary>
    void Unload();
}

/// <summary>What keyed tables and settings tables share.</summary>
public abstract class AbstractTable : ITable
{
    public abstract void OnLoad(string tableName, string text);

    public abstract void OnLoadCSV(string tableName, string text);

    public abstract void Unload();

    protected virtual void OnUnload()
    {
    }
}
