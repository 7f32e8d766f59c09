using Corvane.Network;

namespace Corvane.Services;

/// <summary>Provides data about the device, the version and the last player for analytics events. Also starts install attribution.</summary>
public static class Analytics
{
    /// <summary>Whether this is the first run after the installation or an update. The first access also stores the version for the next run.</summary>
    public static bool IsNewVersion => lastProfile.isNewVersion ??= StoreVersion(lastProfile);

    /// <summary>The ID by which advertisers recognise the device. Null or empty if it has none.</summary>
    public static string? advertisingId { get; set; }

    /// <summary>Whether the device is online, as a name that the analytics service knows. The first name stands for any kind of connection.</summary>
    public static string InternetReachability => App.Platform.Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";

    static PlayerIdData lastProfile => PlayerIdStorage.Get("lastProfile");

    /// <summary>Sends events that are left from the last run, and requests the advertising ID. Called before the login. Errors are only logged.</summary>
    public static void Init(string? deviceId) => Guard.Run(() =>
    {
        AnalyticsExt.TrackPending();
        var last = lastProfile;
        if (last.platformId == deviceId && last.playerId is { Length: > 0 } knownPlayer)
            StartAttribution(knownPlayer, deviceId, "restore from localstorage");
        DeviceUtils.RequestAdvertisingInfo(OnAdvertisingIdRecieved);
    });

    /// <summary>Stores data about the player. Called at each start of the game, after the login.</summary>
    public static void InitWithProfile(Profile profile)
    {
        var last = lastProfile;
        bool isNewPlayer = profile.id != last.playerId;
        if (isNewPlayer)
            StartAttribution(profile.id!, Connection.DeviceId, "from auth");
        last.platformId = Connection.DeviceId;
        last.playerId = profile.id;
        last.data = new(profile);
        LocalStorage.Save();
    }

    /// <summary>Stores the advertising ID. If the player has already logged in, also sends it to the server. Otherwise, the login sends it.</summary>
    /// <param name="id">The ID, or an empty string if there is none. After the login, an empty string isn't sent, because the server ignores it.</param>
    /// <param name="isTrackingEnabled">Whether the player allows advertisers to use the ID. Only logged: the ID is stored in either case.</param>
    /// <param name="error">The reason why there is no ID. Only logged.</param>
    public static void OnAdvertisingIdRecieved(string id, bool isTrackingEnabled, string error)
    {
        Log.Info($"OnAdvertisingIdRecieved: {id} {(isTrackingEnabled ? "trackingenabled" : "")}; {error}");
        advertisingId = id;
        if (id != "" && Profile.current != null && Status.InstanceReadonly.advertisingId != id)
            new Status.UpdateAdvertisingId { advId = id }.Run();
    }

    /// <summary>Returns data about the last player, or null if that player had another device ID.</summary>
    public static AnalyticsPersistantProfileData? GetLastProfileData(string? deviceId) => lastProfile.platformId == deviceId ? lastProfile.data : null;

    /// <summary>Starts the service that finds out which advertisement led the player to the game. Does nothing if it was already started.</summary>
    /// <remarks>It starts before the login of a known player, or after that of a new one. If only the device ID is new, it starts in the next run.</remarks>
    static void StartAttribution(string player, string? deviceId, string reason)
    {
        Log.Info($"Initialize AppsFlyer with profileId: {player} deviceId: {Secrets.Mask(deviceId)} ({reason})");
        AppsFlyerWrapper.Init(player);
    }

    /// <summary>Stores the current version of the game. Returns whether the last run had another one.</summary>
    static bool StoreVersion(PlayerIdData last)
    {
        string? previous = last.lastVersion;
        last.lastVersion = AppVersion.App.Version;
        return previous != last.lastVersion;
    }

    sealed class PlayerIdStorage : LocalStorage.LocalStorageData<PlayerIdStorage, PlayerIdData>;

    /// <summary>What the device stores about the last run and its player. All public fields are saved under their names.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerIdData
    {
        /// <summary>The device ID with which the player logged in. Never write it to the log.</summary>
        public string? platformId;

        public string? playerId;

        /// <summary>The data for events before the next login.</summary>
        public AnalyticsPersistantProfileData? data;

        public string? lastVersion;

        /// <summary>The value of <see cref="IsNewVersion"/>, or null if it hasn't been read in this run. It isn't saved.</summary>
        [NonSerialized] internal bool? isNewVersion;
    }
}
