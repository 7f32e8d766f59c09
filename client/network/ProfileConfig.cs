using Corvane.Services;
using MongoDB.Bson;

namespace Corvane.Network;

/// <summary>Identifies the player who logs in.</summary>
public sealed class ProfileConfig(string id, ProfileConfig.IdType type)
{
    public enum IdType
    {
        DeviceId = 0,

        /// <summary>The short id that the game shows to its players.</summary>
        InnerId = 1,
        ProfileId = 2,
    }

    public string id { get; } = id;
    public IdType type { get; } = type;

    /// <summary>The device ID for the login. The server links each ID to only one profile, so logins to other profiles use IDs of their own.</summary>
    public string deviceId { get; } = type == IdType.DeviceId ? id : $"{id}-Dev-{DefaultDeviceId}";

    public static string DefaultDeviceId => DeviceUtils.UDID;

    /// <summary>The normal player of this device, who logs in with the device's own ID.</summary>
    public static ProfileConfig DefaultDevice => Device(DefaultDeviceId);

    /// <summary>A new player. Each access returns another one.</summary>
    public static ProfileConfig RandomDevice => Device(ObjectId.GenerateNewId().ToString());

    public static ProfileConfig Device(string id) => new(id, IdType.DeviceId);

    public Status.AuthData ToAuthData()
    {
        if (type == IdType.DeviceId)
            return Status.AuthData.Device(id);
        string? signature = CryptoUtils.SignData(deviceId) is { } bytes ? Convert.ToBase64String(bytes) : null;
        return Status.AuthData.Direct(id, deviceId, signature, type == IdType.InnerId);
    }

    /// <summary>Creates the request that logs the player in, with data about this device.</summary>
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

    /// <summary>Returns a text for logs, in which the device id is hidden.</summary>
    public override string ToString() => $"{type} - {(type == IdType.DeviceId ? Secrets.Mask(id) : id)}";
}
