using Corvane.Services;
using MongoDB.Bson;

namespace Corvane.Network;

/// <summary>The player who logs in. Usually this is the player of this device, but developers can choose anybody else.</summary>
public sealed class ProfileConfig(string id, ProfileConfig.IdType type)
{
    public enum IdType
    {
        /// <summary>The ID of a device. If it is new to the server, the login creates a new player.</summary>
        DeviceId = 0,

        /// <summary>The short ID that the game shows to its players.</summary>
        InnerId = 1,

        /// <summary>The ID under which the server stores the player's profile.</summary>
        ProfileId = 2,
    }

    public string id { get; } = id;
    public IdType type { get; } = type;

    /// <summary>The device ID that the server stores for the player. Players can't share one, so this device has another one for each further player.</summary>
    public string deviceId { get; } = type == IdType.DeviceId ? id : $"{id}-Dev-{DefaultDeviceId}";

    public static string DefaultDeviceId => DeviceUtils.UDID;

    /// <summary>The normal player of this device.</summary>
    public static ProfileConfig DefaultDevice => Device(DefaultDeviceId);

    /// <summary>A new player. Each access returns another one.</summary>
    public static ProfileConfig RandomDevice => Device(ObjectId.GenerateNewId().ToString());

    public static ProfileConfig Device(string id) => new(id, IdType.DeviceId);

    public Status.AuthData ToAuthData() => type == IdType.DeviceId
        ? Status.AuthData.Device(id)
        : Status.AuthData.Direct(id, deviceId, Sign(deviceId), innerId: type == IdType.InnerId);

    public Status.AuthRequest CreateAuthRequest() => new()
    {
        platform = AppVersion.Platform.ToString(),
        store = AppVersion.Store,
        auth = ToAuthData(),
        systemInfo = PerfomanceUtils.GetSystemInfo(),
        sessionId = Session.Id,
        langISO = AppInformation.GetDefaultLocaleISOCode(),
        deviceLang = App.Platform.Device.Language,
        deviceName = DeviceUtils.DeviceName,
        timezoneOffset = DeviceUtils.TimezoneOffset,
    };

    /// <summary>Returns a text for logs. It hides the ID of a device, because anybody who knows it can log in with it.</summary>
    public override string ToString() => $"{type} - {(type == IdType.DeviceId ? Secrets.Mask(id) : id)}";

    /// <summary>Returns the signature that logins by a player's ID need, because such IDs aren't secret. Always null, as signing isn't supported yet.</summary>
    static string? Sign(string text) => CryptoUtils.SignData(text) is { } signature ? Convert.ToBase64String(signature) : null;
}
