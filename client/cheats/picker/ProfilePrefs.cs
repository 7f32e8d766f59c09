using System.Text.Json;
using Corvane.Network;

namespace Cheats;

/// <summary>The players and the server that developers have last used on this device. Stored as JSON, so the public fields keep their names.</summary>
public sealed class ProfilePrefs
{
    const string Key = "adminPrefs-1";
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    /// <summary>The build number of the server that was used last, or -1 for the built-in server.</summary>
    public int ServerBuild;

    public ServerType ServerType;

    /// <summary>Whether the player who was used last logs in with this device's own ID.</summary>
    public bool deviceProfile = true;

    /// <summary>All players that were used, except the one with this device's own ID. The player who was used last is at the end.</summary>
    public List<ProfileInfo> profilesHistory = [];

    public IEnumerable<ProfileInfo> ProfilesList => [ProfileInfo.NewProfile, ProfileInfo.DeviceProfile, .. Enumerable.Reverse(profilesHistory)];

    /// <summary>The index in <see cref="ProfilesList"/> of the player who was used last: 1 is the device's own player, 2 the newest of the others.</summary>
    public int SelectedProfileIndex => deviceProfile || profilesHistory.Count == 0 ? 1 : 2;

    public static ProfilePrefs Get()
    {
        try
        {
            return JsonSerializer.Deserialize<ProfilePrefs>(App.Platform.Settings.GetText(Key, "{}"), Format) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    /// <summary>Saves the current player and server for the next start, at which developers can choose others. Called at each start, after the login.</summary>
    public static void SaveLogin()
    {
        if (!AppVersion.App.IsCheats || Connection.ServerVersion is not { } server)
            return;
        var player = new ProfileInfo
        {
            deviceId = Connection.DeviceId ?? "",
            innerId = Status.InstanceReadonly.ShortId ?? "",
            profileId = Profile.current?.id ?? "",
            clusterName = server.ClusterName
        };
        Get().SetCurrent(player, server);
    }

    public bool IsCurrent(ServerVersionInfo server) => server.ServerType == ServerType && (!server.IsRemote || server.Pipeline == ServerBuild);

    public void SetCurrent(ProfileInfo profile, ServerVersionInfo server)
    {
        ServerType = server.ServerType;
        ServerBuild = server.IsRemote ? server.Pipeline : -1;
        deviceProfile = profile.IsDeviceProfile;
        if (!deviceProfile)
        {
            profilesHistory.RemoveAll(known => known.deviceId == profile.deviceId);
            profilesHistory.Add(profile);
        }
        Flush();
    }

    public void ClearProfiles()
    {
        profilesHistory.Clear();
        deviceProfile = true;
        Flush();
    }

    void Flush() => App.Platform.Settings.Set(Key, JsonSerializer.Serialize(this, Format));
}
