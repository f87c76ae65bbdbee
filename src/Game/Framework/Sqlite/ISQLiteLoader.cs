namespace Kav.Framework.Sqlite;

/// <summary>Holds one open SQLite database.</summary>
public interface ISQLiteLoader
{
    /// <summary>Opens a file of the game's packaged data. False if the file is missing or empty.</summary>
    bool Load(string fileName);

    void Unload();

    /// <param name="query">SQL written by the program. Never put outside text into it.</param>
    ISQLiteQuery Query(string query);
}

/// <summary>The rows that a query finds, one at a time, with their columns by name.</summary>
public interface ISQLiteQuery
{
    string? GetString(string column);

    /// <summary>NULL reads as 0.</summary>
    int GetInt32(string column);

    /// <inheritdoc cref="GetInt32"/>
    double GetDouble(string column);

    bool IsNULL(string column);

    /// <summary>Moves to the next row, or at first to the first. False when there is none.</summary>
    [System.Diagnostics.CodeAnalysis.SuppressMessage("Naming", "CA1716", Justification = "SQLite's own word for it.")]
    bool Step();

    void Release();
}
