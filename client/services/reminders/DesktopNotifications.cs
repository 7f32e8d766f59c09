using System.Security;
using Tmds.DBus.Protocol;

namespace Corvane.Services;

/// <summary>Shows notifications on Linux desktops, through D-Bus.</summary>
/// <param name="bus">The address of the session bus.</param>
sealed class DesktopNotifications(string bus)
{
    /// <summary>The ID that stands for a notification that couldn't be shown. The desktop never assigns it.</summary>
    public const uint None = 0;

    const string Service = "org.freedesktop.Notifications", ObjectPath = "/org/freedesktop/Notifications";

    /// <summary>The icon of all notifications, which is a file in the content folder.</summary>
    const string Picture = "def.png";

    /// <summary>Lets the desktop decide how long a notification stays visible.</summary>
    const int UsualTime = -1;

    readonly DBusConnection _connection = new(new DBusConnectionOptions(bus) { AutoConnect = true });

    public async Task<uint> Show(string title, string text)
    {
        string[] abilities = await _connection.CallMethodAsync(Call("GetCapabilities"), (message, _) => message.GetBodyReader().ReadArrayOfString());
        // The text can contain names that players have chosen. They must not be read as markup.
        string shown = abilities.Contains("body-markup") ? SecurityElement.Escape(text) : text;
        return await _connection.CallMethodAsync(CallNotify(title, shown), (message, _) => message.GetBodyReader().ReadUInt32());
    }

    public Task Close(uint id)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return _connection.CallMethodAsync(writer.CreateMessage());
    }

    MessageBuffer Call(string method)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, method);
        return writer.CreateMessage();
    }

    MessageBuffer CallNotify(string title, string text)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "Notify", "susssasa{sv}i");
        writer.WriteString(NotificationKeys.SimpleNotificationTitle.ToString());
        writer.WriteUInt32(None);
        writer.WriteString(new Uri(Path.Combine(App.Assets.ContentPath!, Picture)).AbsoluteUri);
        writer.WriteString(title);
        writer.WriteString(text);
        writer.WriteArray((string[])[]);
        writer.WriteDictionary(new Dictionary<string, VariantValue>());
        writer.WriteInt32(UsualTime);
        return writer.CreateMessage();
    }
}
