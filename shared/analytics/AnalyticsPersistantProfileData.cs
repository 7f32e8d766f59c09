using Corvane.Modules;

namespace Corvane;

/// <summary>What never changes about a player. The client keeps it, for events that it sends without a profile.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class AnalyticsPersistantProfileData
{
    public string? player_id;
    public Timestamp install_timestamp;
    public string? install_ip;
    public string? install_app_version;

    public AnalyticsPersistantProfileData()
    {
    }

    public AnalyticsPersistantProfileData(Profile profile)
    {
        player_id = profile.id;
        if (Status.From(profile) is not { } status)
            return;
        install_timestamp = status.installTime;
        install_app_version = status.installVersion;
    }
}
