using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>What the device knows for statistics: who played on it last, and what it is called by those who advertise.</summary>
public static class Analytics
{
    /// <summary>Null where the device has no such id.</summary>
    public static string? advertisingId { get; set; }

    /// <summary>In the words that the statistics service knows.</summary>
    public static string InternetReachability => App.Platform.Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";

    /// <summary>This is the first run since an update, or the very first.</summary>
    public static bool IsNewVersion
    {
        get
        {
            var last = lastProfile;
            if (last.isNewVersion is { } known)
                return known;
            bool isNew = last.lastVersion != AppVersion.App.Version;
            (last.lastVersion, last.isNewVersion) = (AppVersion.App.Version, isNew);
            return isNew;
        }
    }

    static PlayerIdData lastProfile => PlayerIdStorage.Get(nameof(lastProfile));

    /// <summary>The player is chosen, and not yet logged in. Nothing that goes wrong here keeps them from it.</summary>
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

    /// <summary>The player has logged in.</summary>
    public static void InitWithProfile(Profile profile)
    {
        var last = lastProfile;
        if (profile.id != last.playerId)
            StartAttribution(profile.id!, Connection.DeviceId, "from auth");
        (last.platformId, last.playerId, last.data) = (Connection.DeviceId, profile.id, new(profile));
        LocalStorage.Save();
    }

    /// <summary>What is known of the player who last played with that device id.</summary>
    public static AnalyticsPersistantProfileData? GetLastProfileData(string? deviceId) => lastProfile.platformId == deviceId ? lastProfile.data : null;

    /// <param name="id">Empty where there is none.</param>
    /// <param name="isTrackingEnabled">The player allows its use.</param>
    /// <param name="error">Why there is none.</param>
    public static void OnAdvertisingIdRecieved(string id, bool isTrackingEnabled, string error)
    {
        Log.Info($"OnAdvertisingIdRecieved: {id} {(isTrackingEnabled ? "trackingenabled" : "")}; {error}");
        advertisingId = id;
        if (id != "" && Profile.current != null && Status.InstanceReadonly.advertisingId != id)
            new Status.UpdateAdvertisingId { advId = id }.Run();
    }

    static void StartAttribution(string player, string? deviceId, string reason)
    {
        Log.Info($"Initialize AppsFlyer with profileId: {player} deviceId: {Secrets.Mask(deviceId)} ({reason})");
        AppsFlyerWrapper.Init(player);
    }

    sealed class PlayerIdStorage : LocalStorage.LocalStorageData<PlayerIdStorage, PlayerIdData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerIdData
    {
        /// <summary>The device id that was last logged in with. Never log it.</summary>
        public string? platformId;

        public string? playerId;
        public AnalyticsPersistantProfileData? data;

        /// <summary>Of the game.</summary>
        public string? lastVersion;

        /// <summary>The answer for this run, once somebody has asked.</summary>
        [NonSerialized] internal bool? isNewVersion;
    }
}
