using Corvane.Network;

namespace Corvane.Services;

/// <summary>Provides data for analytics events: the advertising ID, the state of the connection and the last player on this device.</summary>
public static class Analytics
{
    /// <summary>The ID by which advertisers recognise the device. Null or empty if it has none.</summary>
    public static string? advertisingId { get; set; }

    /// <summary>Whether the device is online, as a name that the analytics service knows. The first name stands for any kind of connection.</summary>
    public static string InternetReachability => App.Platform.Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";

    /// <summary>Whether this is the first run after the installation or an update.</summary>
    public static bool IsNewVersion => lastProfile.isNewVersion ??= ReplaceLastVersion();

    /// <summary>The data that is stored about the last player on this device. Changes are stored by the next <see cref="LocalStorage.Save"/>.</summary>
    static PlayerIdData lastProfile => PlayerIdStorage.Get(nameof(lastProfile));

    /// <summary>Sends events that are left from the last run, and requests the advertising ID. Called before the login. Errors are only logged.</summary>
    /// <remarks>Also starts install attribution if the last player used this device ID. Otherwise, <see cref="InitWithProfile"/> does it later.</remarks>
    public static void Init(string? deviceId)
    {
        try
        {
            AnalyticsExt.TrackPending();
            var last = lastProfile;
            if (last.platformId == deviceId && !string.IsNullOrEmpty(last.playerId))
                StartAttribution(last.playerId, deviceId, "restore from localstorage");
            DeviceUtils.RequestAdvertisingInfo(OnAdvertisingIdRecieved);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>Stores data about the player. Also starts install attribution if another one played last on this device, and it isn't running yet.</summary>
    /// <remarks>Called at each start of the game, after the login.</remarks>
    public static void InitWithProfile(Profile profile)
    {
        var last = lastProfile;
        if (profile.id != last.playerId)
            StartAttribution(profile.id!, Connection.DeviceId, "from auth");
        last.platformId = Connection.DeviceId;
        last.playerId = profile.id;
        last.data = new(profile);
        LocalStorage.Save();
    }

    /// <summary>Returns data about the player who has last used this device ID. Null if another ID was used since.</summary>
    public static AnalyticsPersistantProfileData? GetLastProfileData(string? deviceId) => lastProfile.platformId == deviceId ? lastProfile.data : null;

    /// <summary>Stores the advertising ID. Before the login, that is enough, because the login sends it. Afterwards, sends it to the server.</summary>
    /// <param name="id">The ID, or an empty string if there is none.</param>
    /// <param name="isTrackingEnabled">Whether the player allows advertisers to use the ID.</param>
    /// <param name="error">The reason why there is no ID, for the log.</param>
    public static void OnAdvertisingIdRecieved(string id, bool isTrackingEnabled, string error)
    {
        Log.Info($"OnAdvertisingIdRecieved: {id} {(isTrackingEnabled ? "trackingenabled" : "")}; {error}");
        advertisingId = id;
        if (id != "" && Profile.current != null && Status.InstanceReadonly.advertisingId != id)
            new Status.UpdateAdvertisingId { advId = id }.Run();
    }

    /// <summary>Stores the current version of the game, and returns whether the last run had another one.</summary>
    static bool ReplaceLastVersion()
    {
        var last = lastProfile;
        bool isNew = last.lastVersion != AppVersion.App.Version;
        last.lastVersion = AppVersion.App.Version;
        return isNew;
    }

    /// <summary>Starts the service that reports which advertisement led the player to the game.</summary>
    static void StartAttribution(string player, string? deviceId, string reason)
    {
        Log.Info($"Initialize AppsFlyer with profileId: {player} deviceId: {Secrets.Mask(deviceId)} ({reason})");
        AppsFlyerWrapper.Init(player);
    }

    sealed class PlayerIdStorage : LocalStorage.LocalStorageData<PlayerIdStorage, PlayerIdData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerIdData
    {
        /// <summary>The device ID of the last login. Never write it to the log.</summary>
        public string? platformId;

        public string? playerId;
        public AnalyticsPersistantProfileData? data;

        public string? lastVersion;

        /// <summary>The value of <see cref="IsNewVersion"/>, or null if it hasn't been read in this run. It isn't stored.</summary>
        [NonSerialized] internal bool? isNewVersion;
    }
}
