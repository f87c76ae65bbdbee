/*
 * Sends a game's wishes to the desktop over the D-Bus session bus, through one connection that is
 * created at the first wish. Ask returns at once and leaves the work to Call on a pool thread,
 * which waits, sends the message and reads the number that the service gives. Disposing of the
 * answer cancels the wait or, once there is a number, sends it back to end the wish. Excuse blocks
 * instead, because the program is about to end. Without a bus nothing happens, and a service that
 * fails to answer costs a line in the log.
 */
using Tmds.DBus.Protocol;

namespace Engine.Device;

/// <summary>Asks two services that Linux desktops offer on the session bus. Each answers with a number to end it by.</summary>
internal sealed class LinuxDesktop : IDesktop, IDisposable
{
    private const string ScreenSaver = "org.freedesktop.ScreenSaver";
    private const string Notifications = "org.freedesktop.Notifications";

    /// <summary>Lets the desktop decide how long a notification stays.</summary>
    private const int UsualTime = -1;
    /// <summary>
    /// Zero asks the service not to let the notification expire.
    /// </summary>
    private const int UntilRead = 0;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    // When it closes, the screen may sleep again.
    private readonly Lazy<DBusConnection?> _bus = new(static () => DBusAddress.Session is { } address
        ? new DBusConnection(new DBusConnectionOptions(address) { AutoConnect = true })
        : null);

    public IDisposable KeepAwake(string game) => Ask(
        TimeSpan.Zero,
        bus =>
        {
            using var call = Begin(bus, ScreenSaver, "Inhibit", "ss");

            call.WriteString(game);
            call.WriteString("A game is being played");
            return call.CreateMessage();
        },
        (bus, number) => TakeBack(bus, ScreenSaver, "UnInhibit", number));

    public IDisposable Remind(string game, string title, string text, TimeSpan after) => Ask(
        after,
        bus => Notification(bus, game, title, text, UsualTime),
        (bus, number) => TakeBack(bus, Notifications, "CloseNotification", number));

    /// <summary>
    /// Runs on the pool, because this thread blocks and could not take up a continuation. The wait
    /// ends after three seconds even if the service has not answered.
    /// </summary>
    public void Excuse(string game, string reason) =>
        Task.Run(() => Call(TimeSpan.Zero, bus => Notification(bus, game, game, reason, UntilRead), CancellationToken.None)).Wait(Patience);

    public void Dispose()
    {
        // Asking for Value alone would create a connection only to close it.
        if (_bus.IsValueCreated)
            _bus.Value?.Dispose();
    }

    private static MessageWriter Begin(DBusConnection bus, string service, string method, string signature)
    {
        var call = bus.GetMessageWriter();

        // The object path follows from the name: org.freedesktop.ScreenSaver becomes
        // /org/freedesktop/ScreenSaver.
        call.WriteMethodCallHeader(service, $"/{service.Replace('.', '/')}", service, method, signature);
        return call;
    }

    private static MessageBuffer Notification(DBusConnection bus, string game, string title, string text, int milliseconds)
    {
        // The writes below must match this signature in type and order.
        using var call = Begin(bus, Notifications, "Notify", "susssasa{sv}i");

        call.WriteString(game);
        // Zero replaces no earlier notification, so this one is shown as new.
        call.WriteUInt32(0);
        call.WriteString("");
        call.WriteString(title);
        call.WriteString(text);
        call.WriteArray(Array.Empty<string>());
        call.WriteDictionary(Array.Empty<KeyValuePair<string, VariantValue>>());
        call.WriteInt32(milliseconds);
        return call.CreateMessage();
    }

    private static MessageBuffer TakeBack(DBusConnection bus, string service, string method, uint number)
    {
        using var call = Begin(bus, service, method, "u");

        call.WriteUInt32(number);
        return call.CreateMessage();
    }

    // Not on the main loop: it has no time for this at the start, and stands still while the window is put away.
    private CancellationDisposable Ask(
        TimeSpan after, Func<DBusConnection, MessageBuffer> wish, Func<DBusConnection, uint, MessageBuffer> takeBack)
    {
        var end = new CancellationDisposable();

        Task.Run(async () =>
        {
            // If the token was cancelled while the service was answering, Register runs the
            // callback at once, so a late number is still taken back.
            if (await Call(after, wish, end.Token) is { } number)
                end.Token.Register(() => _bus.Value!.CallMethodAsync(takeBack(_bus.Value, number)));
        });

        return end;
    }

    // Null if there is no such service, or if the wish was taken back in time.
    private async Task<uint?> Call(TimeSpan after, Func<DBusConnection, MessageBuffer> wish, CancellationToken end)
    {
        try
        {
            if (_bus.Value is not { } bus)
                return null;

            // Only this wait can be cancelled: once the message is sent, its number is needed to
            // undo it.
            await Task.Delay(after, end);
            return await bus.CallMethodAsync(wish(bus), static (reply, _) => reply.GetBodyReader().ReadUInt32());
        }
        catch (OperationCanceledException)
        {
            return null;
        }
        catch (Exception fault) when (fault is DBusExceptionBase or ObjectDisposedException)
        {
            Log.Info($"The desktop did not answer: {fault.Message}");
            return null;
        }
    }
}
