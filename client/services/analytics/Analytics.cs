using Corvane.Network;

namespace Corvane.Services;

/// <summary>Remembers the last player on this device. Analytics events before the login contain this player's data.</summary>
/// <remarks>Also starts install attribution, which finds out which advertisement led the player to the game.</remarks>
public static partial class Analytics
{
    /// <summary>Whether this is the first run after the installation or an update. Reading this also stores the version for the next run.</summary>
    public static bool IsNewVersion
    {
        get
        {
            var last = lastProfile;
            last.isNewVersion ??= last.lastVersion != AppVersion.App.Version;
            last.lastVersion = AppVersion.App.Version;
            return last.isNewVersion.Value;
        }
    }

    /// <summary>What is stored about the last player. Changes are written to the disk by the next <see cref="LocalStorage.Save"/>.</summary>
    static PlayerIdData lastProfile => PlayerIdStorage.Get("lastProfile");

    /// <summary>Sends events that are left from the last run, and requests the advertising ID. Called before the login. Errors are only logged.</summary>
    public static void Init(string? deviceId) => Guard.Run(() =>
    {
        AnalyticsExt.TrackPending();
        var last = lastProfile;
        // With the same device ID, the last player will log in again. So attribution needn't wait for the login.
        if (last.platformId == deviceId && !string.IsNullOrEmpty(last.playerId))
            StartAttribution(last.playerId, deviceId, "restore from localstorage");
        DeviceUtils.RequestAdvertisingInfo(OnAdvertisingIdRecieved);
    });

    /// <summary>Stores data about the player. Called at each start of the game, after the login.</summary>
    public static void InitWithProfile(Profile profile)
    {
        var last = lastProfile;
        // For the last player, Init starts attribution. After a change of only the device ID, it does so in the next run.
        if (profile.id != last.playerId)
            StartAttribution(profile.id!, Connection.DeviceId, "from auth");
        last.platformId = Connection.DeviceId;
        last.playerId = profile.id;
        last.data = new(profile);
        LocalStorage.Save();
    }

    /// <summary>Returns data about the last player, or null if that player had another device ID.</summary>
    public static AnalyticsPersistantProfileData? GetLastProfileData(string? deviceId) => lastProfile.platformId == deviceId ? lastProfile.data : null;

    /// <summary>Starts install attribution. Does nothing if it was already started, even for another player.</summary>
    static void StartAttribution(string player, string? deviceId, string reason)
    {
        Log.Info($"Initialize AppsFlyer with profileId: {player} deviceId: {Secrets.Mask(deviceId)} ({reason})");
        AppsFlyerWrapper.Init(player);
    }

    sealed class PlayerIdStorage : LocalStorage.LocalStorageData<PlayerIdStorage, PlayerIdData>;

    /// <summary>What is stored about the last player. All public fields are saved under their names.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerIdData
    {
        /// <summary>The device ID with which the player logged in. Never write it to the log.</summary>
        public string? platformId;

        /// <summary>The ID of the player's profile.</summary>
        public string? playerId;

        /// <summary>The data for events before the next login.</summary>
        public AnalyticsPersistantProfileData? data;

        /// <summary>The version of the game in the last run.</summary>
        public string? lastVersion;

        /// <summary>The value of <see cref="IsNewVersion"/>, or null if it hasn't been read in this run. It isn't saved.</summary>
        [NonSerialized] internal bool? isNewVersion;
    }
}
