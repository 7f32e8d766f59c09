using Corvane.Network;

namespace Cheats;

/// <summary>An entry in the list from which a developer chooses a player.</summary>
public sealed record ProfileInfo
{
    /// <summary>The player's IDs, which <see cref="ProfileConfig.IdType"/> explains. They are empty for a new player.</summary>
    public string deviceId = "", innerId = "", profileId = "";

    /// <summary>The name of the server cluster on which the player exists.</summary>
    public string clusterName = "";

    public static ProfileInfo NewProfile => new();
    public static ProfileInfo DeviceProfile => new() { deviceId = ProfileConfig.DefaultDeviceId };

    public bool IsNewProfile => deviceId == "";
    public bool IsDeviceProfile => deviceId == ProfileConfig.DefaultDeviceId;

    /// <param name="full">Whether the result has a line with a label for each ID. Otherwise, it is a single line.</param>
    public string GetProfileName(bool full = false) =>
        IsNewProfile ? "[New Profile]"
        : IsDeviceProfile ? "[Device Profile]"
        : full ? $"<color=blue>InnerId:</color> <color=brown>{innerId}</color>\n"
            + $"<color=blue>ProfileId:</color> {profileId}\n"
            + $"<color=blue>DeviceId:</color> {Secrets.Mask(deviceId)}\n"
            + $"<color=blue>Cluster:</color> <color=green>{clusterName}</color>"
        : $"{innerId} {profileId} {Secrets.Mask(deviceId)} <color=green>{clusterName}</color>";

    public override string ToString() => GetProfileName();
    public ProfileConfig ToProfileConfig() => IsNewProfile ? ProfileConfig.RandomDevice : ProfileConfig.Device(deviceId);
}
