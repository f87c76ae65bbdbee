namespace Kav.Data;

/// <summary>A table's file, and the class that reads it.</summary>
public class TableFile(Type tableClass, string filename)
{
    public string Filename => filename;

    public string PackagedAddress => $"tables/{Filename}.json";

    public string TabSeparatedAddress => $"Assets/02.ProductData/ExcelCSV/{Filename}.txt";

    public ITable NewTable() => (ITable)Activator.CreateInstance(tableClass)!;

    /// <summary>A new table, filled from JSON text but not yet installed anywhere. Safe on any thread.</summary>
    public ITable Parse(string text)
    {
        var table = NewTable();
        table.OnLoad(Filename, text);
        return table;
    }
}
