using Corvane.Network;
using Corvane.Services;

namespace Cheats;

// Commands that choose the server and the player when the game starts.
public static partial class AltCommands
{
    /// <summary>The servers that were found at the last start.</summary>
    public static IReadOnlyList<ServerVersionInfo> CachedServers => AppVersion.App.Servers;

    [AltVorn("Get allowed profiles info")]
    public static string[] GetAllowedProfilesInfo() =>
        LogList("Return allowed profiles done", ProfilePrefs.Get().ProfilesList.Select(profile => profile.GetProfileName()));

    [AltVorn("Get allowed snapshots info")]
    public static string[] GetAllowedSnapshotsInfo() => LogList("Return allowed snapshots done", Snapshot.GetAll().Select(snapshot => snapshot.ProfileName));

    [AltVorn("Get allowed server info")]
    public static string[] GetAllowedServerInfo() => LogList("Return allowed servers done", CachedServers.Select(server => server.Name));

    /// <summary>Continues the start of the game with a server and a player, as if a developer had chosen them in the <see cref="AdminScreen"/>.</summary>
    /// <param name="standName">A part of the server's name.</param>
    /// <param name="profileName">Part of a name in <see cref="GetAllowedProfilesInfo"/> or of a device ID. If null or unknown, a new player is created.</param>
    /// <param name="snapName">A part of a snapshot's name. A new player gets the farm of the snapshot, and <paramref name="profileName"/> is ignored.</param>
    /// <returns>"DONE", or an error message.</returns>
    [AltVorn("Set server")]
    public static string SetServer(string standName, string? profileName = null, string? snapName = null)
    {
        if (AdminScreen.Current is not { } picker)
            return Log("ERROR: admin screen is not allowed :(");
        if (CachedServers.FirstOrDefault(server => Contains(server.Name, standName)) is not { } server)
            return Log($"ERROR: Server {standName} not found");
        var profile = ProfilePrefs.Get().ProfilesList.FirstOrDefault(known => Contains($"{known.GetProfileName()} {known.deviceId}", profileName))
            ?? ProfileInfo.NewProfile;
        var snapshot = Snapshot.GetAll().FirstOrDefault(stored => Contains(stored.ProfileName, snapName));
        picker.ApplySettings(profile.ToProfileConfig(), server, snapshot).Forget();
        Log("Admin screen setup settings done",
            $"StandName: {server.Name}\nBundle: {server.BundlesHash}\nProfile: {profile.GetProfileName()}\nSnapshot: {snapshot?.ToString() ?? "null"}");
        return "DONE";
    }

    /// <summary>Returns whether a name contains this text, in upper or lower case. Nothing contains null, but everything contains an empty text.</summary>
    static bool Contains(string name, string? part) => part != null && name.Contains(part, StringComparison.OrdinalIgnoreCase);
}
