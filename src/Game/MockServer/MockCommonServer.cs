using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>The game server inside the program: all its rules, over the records of one player.</summary>
public sealed partial class MockCommonServer(MockDatabase database, TimeProvider clock, Dice dice) : IDisposable
{
    private readonly SemaphoreSlim _turn = new(1);

    public static MockCommonServer Instance => GameLoop.Current.Service(static () =>
        new MockCommonServer(new(DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME)), Time.Source, Dice.Rules));

    public MockDatabase Database => database;

    /// <summary>The records as they stand. A rollback replaces them, so none may be kept from one request to the next.</summary>
    public MockUserDataRepository Records => database.Repository;

    /// <summary>Whether the frames go on while the disk takes a save. Otherwise an answer is ready within the call.</summary>
    public bool SavesInBackground { get; set; }

    /// <summary>Whether an answer waits for the disk. The next request then has to wait, too.</summary>
    public bool IsSaving => _turn.CurrentCount == 0;

    public MockUserInfo User =>
        Records.userRepository.Count > 0 ? Records.userRepository.GetAt(0).Value : throw new MockRefusalException(Refusals.NotLoggedIn);

    private static ConfigTable12Data Config => Tables.ConfigTable12.Data;

    private DateTimeOffset Now => clock.GetLocalNow();

    private DateTimeOffset Today => new(Now.Date, Now.Offset);

    /// <summary>The day from which letters and events count.</summary>
    private DateTimeOffset FirstDay =>
        User.first_login_date <= Now || User.first_day_of_clock == default ? User.first_login_date : User.first_day_of_clock;

    /// <summary>
    /// Works out one reply, all or nothing: a success is on the disk before it is returned, anything else has left no trace.
    /// </summary>
    public async Task<TResponse> Answer<TResponse>(Func<TResponse> rules) where TResponse : IProtocolResponse, new()
    {
        // A save that fails takes back all that has happened since the last one, and that may only be its own request.
        await _turn.WaitAsync();

        try
        {
            var reply = rules();

            if (SavesInBackground)
                await database.CommitInBackground();
            else
                database.Commit();

            return reply;
        }
        catch (Exception fault)
        {
            database.Rollback();
            var refusal = fault as MockRefusalException ?? Explain(fault);

            if (refusal is NotEnoughResourceException)
                Log.Info(refusal.ToString());

            return new() { rsp_code = refusal.Code, rsp_msg = refusal.Message };
        }
        finally
        {
            _turn.Release();
        }
    }

    /// <summary>Lets the disk finish a save, for a player who quits right after a win.</summary>
    public void Dispose() => database.AwaitDisk();

    private static MockRefusalException Explain(Exception fault)
    {
        if (SafeFile.IsDiskFault(fault))
        {
            Log.Warning($"{MockDatabase.USERREPOSITORY_FILENAME} cannot be reached: {fault.Message}");
            return new(Refusals.DiskFailed);
        }

        Log.Fault(fault, nameof(MockCommonServer));
        return new(Refusals.Fault, ResultCodes.ServerFault);
    }

    /// <summary>A date of the tables: "+2" is the second midnight after the first login, anything else a date in UTC.</summary>
    private DateTimeOffset DateOf(string text) => text.StartsWith('+')
        ? FirstDay.AddDays(int.Parse(text))
        : DateTimeOffset.Parse(text, null, System.Globalization.DateTimeStyles.AssumeUniversal);

    private static string DateText(DateTimeOffset date) => date.UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss");
}
