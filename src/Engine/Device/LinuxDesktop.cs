using Tmds.DBus.Protocol;

namespace Engine.Device;

/// <summary>Asks over the session bus, on which every Linux desktop offers these two services.</summary>
internal sealed class LinuxDesktop : IDesktop, IDisposable
{
    private const string ScreenSaver = "org.freedesktop.ScreenSaver";
    private const string Notifications = "org.freedesktop.Notifications";

    /// <summary>Lets the desktop decide how long a notification stays.</summary>
    private const int UsualTime = -1;

    // The screen may sleep again as soon as this is closed.
    private readonly Lazy<DBusConnection?> _bus = new(static () => DBusAddress.Session is { } address
        ? new DBusConnection(new DBusConnectionOptions(address) { AutoConnect = true })
        : null);

    public void KeepAwake(string game) => Call(bus =>
    {
        using var call = bus.GetMessageWriter();

        call.WriteMethodCallHeader(ScreenSaver, "/org/freedesktop/ScreenSaver", ScreenSaver, "Inhibit", "ss");
        call.WriteString(game);
        call.WriteString("A game is being played");
        return call.CreateMessage();
    });

    public void Notify(string game, string title, string text) => Call(bus =>
    {
        using var call = bus.GetMessageWriter();

        call.WriteMethodCallHeader(Notifications, "/org/freedesktop/Notifications", Notifications, "Notify", "susssasa{sv}i");
        call.WriteString(game);
        call.WriteUInt32(0);
        call.WriteString("");
        call.WriteString(title);
        call.WriteString(text);
        call.WriteArray(Array.Empty<string>());
        call.WriteDictionary(Array.Empty<KeyValuePair<string, VariantValue>>());
        call.WriteInt32(UsualTime);
        return call.CreateMessage();
    });

    public void Dispose()
    {
        if (_bus.IsValueCreated)
            _bus.Value?.Dispose();
    }

    // Not on the main loop: it has no time for this at the start, and stands still while the window is put away.
    private void Call(Func<DBusConnection, MessageBuffer> write) => Task.Run(async () =>
    {
        try
        {
            if (_bus.Value is { } bus)
                await bus.CallMethodAsync(write(bus));
        }
        catch (Exception fault) when (fault is DBusExceptionBase or ObjectDisposedException)
        {
            Log.Info($"The desktop did not answer: {fault.Message}");
        }
    });
}
