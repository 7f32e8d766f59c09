using Corvane.Modules;

namespace Corvane;

/// <summary>Data about a player that never changes. The client saves it for events that it sends when no profile is loaded.</summary>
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
