using System.Security;
using Tmds.DBus.Protocol;

namespace Corvane.Services;

/// <summary>The notifications of the desktop, as programs reach them over the session bus.</summary>
/// <param name="bus">Its address.</param>
sealed class DesktopNotifications(string bus)
{
    /// <summary>No notification has this number.</summary>
    public const uint None = 0;

    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";

    /// <summary>A lantern, in a file beside the game's other content.</summary>
    const string Picture = "def.png";

    /// <summary>The desktop decides how long it stays.</summary>
    const int UsualTime = -1;

    /// <summary>Opened by the first call.</summary>
    readonly DBusConnection _connection = new(new DBusConnectionOptions(bus) { AutoConnect = true });

    /// <returns>Its number.</returns>
    public async Task<uint> Show(string title, string text)
    {
        string[] abilities = await _connection.CallMethodAsync(Call("GetCapabilities"), (message, _) => message.GetBodyReader().ReadArrayOfString());
        // Names that players have given may look like markup.
        string shown = abilities.Contains("body-markup") ? SecurityElement.Escape(text) : text;
        return await _connection.CallMethodAsync(CallNotify(title, shown), (message, _) => message.GetBodyReader().ReadUInt32());
    }

    public Task Close(uint id)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return _connection.CallMethodAsync(writer.CreateMessage());
    }

    MessageBuffer Call(string method)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, method);
        return writer.CreateMessage();
    }

    MessageBuffer CallNotify(string title, string text)
    {
        using var writer = _connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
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
