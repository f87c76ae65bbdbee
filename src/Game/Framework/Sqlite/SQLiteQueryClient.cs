/*
 * Runs one SQL text on construction and hands out its rows through a forward-only reader. That
 * reader starts before the first row, so Step must return true before a column is read, and
 * Release ends the query.
 */
using System.Diagnostics.CodeAnalysis;
using Microsoft.Data.Sqlite;

namespace Kav.Framework.Sqlite;

/// <summary>One running query. An error of the database comes as an <see cref="InvalidDataException"/> that names it.</summary>
[SuppressMessage("Design", "CA1001", Justification = "Release frees it, and so does closing its database.")]
public class SQLiteQueryClient : ISQLiteQuery
{
    private readonly string _databaseName;
    private readonly SqliteCommand _command;
    private readonly SqliteDataReader m_qr;

    public SQLiteQueryClient(SqliteConnection database, string query, string databaseName)
    {
        (_command, _databaseName) = (new SqliteCommand(query, database), databaseName);

        try
        {
            m_qr = _command.ExecuteReader();
        }
        catch (SqliteException fault)
        {
            // When the constructor throws, the caller has no object to Release, so the command is
            // freed here.
            _command.Dispose();
            throw Explain(fault);
        }
    }

    /// <summary>
    /// NULL is tested first because the reader's own getter throws on it.
    /// </summary>
    public virtual string? GetString(string column) => IsNULL(column) ? null : m_qr.GetString(m_qr.GetOrdinal(column));

    /// <summary>
    /// Reads 64 bits and keeps the low 32, so 4294967295 comes out as -1.
    /// </summary>
    public virtual int GetInt32(string column) => IsNULL(column) ? 0 : (int)m_qr.GetInt64(m_qr.GetOrdinal(column));

    public virtual double GetDouble(string column) => IsNULL(column) ? 0 : m_qr.GetDouble(m_qr.GetOrdinal(column));

    public virtual bool IsNULL(string column) => m_qr.IsDBNull(m_qr.GetOrdinal(column));

    public bool Read() => Step();

    public virtual bool Step()
    {
        try
        {
            return m_qr.Read();
        }
        catch (SqliteException fault)
        {
            throw Explain(fault);
        }
    }

    /// <summary>
    /// Disposing the command closes its reader too.
    /// </summary>
    public virtual void Release() => _command.Dispose();

    private InvalidDataException Explain(SqliteException fault) =>
        new($"The database {_databaseName} cannot be read. {fault.Message}", fault);
}
