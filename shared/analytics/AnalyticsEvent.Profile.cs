using Corvane.Modules;

namespace Corvane;

// What an event says about the player, added on its way out.
public sealed partial class AnalyticsEvent
{
    public void OnDispatch(ServerProfile profile)
    {
    }

    public void OnInvalidate(ServerProfile profile)
    {
        AddProfileData(profile);
        AddDataFromClient(Status.From(profile).AnalyticsPlatform, profile.SessionId);
    }

    public AnalyticsEvent AddProfileData(Profile profile)
    {
        AddData("player_level", Inventory.From(profile)?.level);
        AddData("ltv", Payments.From(profile)?.ltv);
        AddData("exp_groups", Experiments.From(profile)?.active.Select(AnalyticsExperimentGroup.ToJsonString).ToArray());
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
