namespace Kav.Battle.Rules;

/// <summary>Leaves a trail in the log from a bad table row out to the fighter who needed it.</summary>
internal static class TableReading
{
    public static T Of<T>(Func<string> whatIsRead, Func<T> read)
    {
        try
        {
            return read();
        }
        catch
        {
            Log.Error(whatIsRead());
            throw;
        }
    }
}
