/*
 * Runs a private dbus-daemon and plays the notification service on it, so that tests can read what
 * a program would have shown. The constructor starts the daemon and learns its address, which Bus
 * offers to programs. Open then connects and claims the service name, so it has to finish before a
 * program sends a notification. From then on HandleMethodAsync answers the calls and updates the
 * state behind Shown and Picture.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Tmds.DBus.Protocol;

namespace Corvane.Client.Tests;

/// <summary>Starts a D-Bus session, and acts as the desktop that shows the notifications of programs.</summary>
sealed class NotificationDesktop : IPathMethodHandler, IDisposable
{
    const string Daemon = "dbus-daemon", Service = "org.freedesktop.Notifications";

    readonly Process _daemon;
    readonly DBusConnection _connection;
    readonly ConcurrentDictionary<uint, string> _shown = [];
    uint _last;

    /// <summary>The path of the picture in the last notification.</summary>
    public string Picture { get; private set; } = "";

    public NotificationDesktop()
    {
        // With --nofork the started process is the daemon itself, so Dispose can kill it.
        // --print-address makes it write its address to the output that the next line reads.
        _daemon = Process.Start(new ProcessStartInfo(Daemon, ["--session", "--nofork", "--print-address"]) { RedirectStandardOutput = true })!;
        Bus = _daemon.StandardOutput.ReadLine()!;
        _connection = new(Bus);
    }

    public static bool IsPossible =>
        Environment.GetEnvironmentVariable("PATH")!.Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, Daemon)));

    public string Bus { get; }

    /// <summary>The notifications that are visible now, one per line: program, title and text.</summary>
    public string Shown => string.Join('\n', _shown.OrderBy(notification => notification.Key).Select(notification => notification.Value));

    string IPathMethodHandler.Path => "/org/freedesktop/Notifications";

    bool IPathMethodHandler.HandlesChildPaths => false;

    public async Task Open()
    {
        await _connection.ConnectAsync();
        // The handler is registered before the name is requested, so no call to that name can
        // arrive before it can be handled.
        _connection.AddMethodHandler(this);
        await _connection.RequestNameAsync(Service, RequestNameOptions.None);
    }

    public void Dispose()
    {
        _connection.Dispose();
        _daemon.Kill();
        _daemon.Dispose();
    }

    ValueTask IPathMethodHandler.HandleMethodAsync(MethodContext context)
    {
        var reader = context.Request.GetBodyReader();
        switch (context.Request.MemberAsString)
        {
            case "GetCapabilities":
                using (var writer = context.CreateReplyWriter("as"))
                {
                    writer.WriteArray((string[])["body", "body-markup"]);
                    context.Reply(writer.CreateMessage());
                }
                break;
            case "Notify":
                // The arguments have to be read in the order in which they were sent: program, id
                // to replace, picture, title, text. The id is only read to get past it.
                string program = reader.ReadString();
                reader.ReadUInt32();
                Picture = new Uri(reader.ReadString()).LocalPath;
                _shown[++_last] = $"{program}: {reader.ReadString()} | {reader.ReadString()}";
                using (var writer = context.CreateReplyWriter("u"))
                {
                    writer.WriteUInt32(_last);
                    context.Reply(writer.CreateMessage());
                }
                break;
            case "CloseNotification":
                // An unknown id removes nothing, but the caller still gets its empty reply.
                _shown.TryRemove(reader.ReadUInt32(), out _);
                using (var writer = context.CreateReplyWriter(""))
                    context.Reply(writer.CreateMessage());
                break;
        }
        return default;
    }
}
