using Corvane.Modules;

namespace Corvane;

// Data about the player that every event gets before it is sent.
public sealed partial class AnalyticsEvent
{
    /// <summary>Adds the data that can change before the analytics event is sent: the season pass and the timed event.</summary>
    public void OnDispatch(ServerProfile profile) => AddSeasonPassData(profile).AddMiniGameData(profile);

    public void OnInvalidate(ServerProfile profile)
    {
        AddProfileData(profile);
        AddDataFromClient(Status.From(profile).AnalyticsPlatform, profile.SessionId);
    }

    /// <summary>Adds all data about the player. For events that the client sends directly to the analytics service, not through the game's server.</summary>
    public AnalyticsEvent AddClientProfileData(ClientProfile profile) => AddProfileData(profile).AddSeasonPassData(profile).AddMiniGameData(profile);

    public AnalyticsEvent AddSeasonPassData(Profile profile) => SeasonPass.From(profile).progress is { } season
        ? AddData("seasonpass_id", season.data.itemId).AddData("golden_ticket", season.HasGoldenPass ? 1 : 0)
        : this;

    public AnalyticsEvent AddMiniGameData(Profile profile) => AddData("minievent_guid",
        Promotions.From(profile).progress.Values.OfType<IMiniEventGuidProgress>().FirstOrDefault(progress => progress.TrackCommonGuid)?.AnalyticsGuid);

    public AnalyticsEvent AddProfileData(Profile profile)
    {
        AddData("player_level", Inventory.From(profile).level);
        AddData("ltv", Payments.From(profile).ltv);
        AddData("exp_groups", Experiments.From(profile).AnalyticsGroups);
        AddData("pipeline_id", SharedLogicCore.Instance?.Version?.PipelineId);
        return AddPersistantProfileData(new(profile));
    }

    public AnalyticsEvent AddPersistantProfileData(AnalyticsPersistantProfileData data)
    {
        AddData("player_id", data.player_id);
        AddData("install_timestamp", data.install_timestamp);
        AddData("install_ip", data.install_ip);
        return AddData("install_app_version", data.install_app_version);
    }

    public AnalyticsEvent AddDataFromClient(string? platform, string? sessionId)
    {
        AddData("platform", platform);
        AddData("session_id", sessionId);
        return AddData("uuid", UUID);
    }
}
