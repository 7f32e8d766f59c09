namespace Corvane.Services;

/// <summary>Sends analytics events from the client.</summary>
public static class AnalyticsExt
{
    static AnalyticsQueue Queue => Utils.GetGlobalScript<AnalyticsQueue>();

    public static void ClientTrack(this AnalyticsEvent analyticsEvent)
    {
        Log.Info($"[ANALYTICS CLIENT] {analyticsEvent}");
        Queue.Add(analyticsEvent);
    }

    /// <summary>Sends all events that are waiting, including those from the last run.</summary>
    public static void TrackPending() => Queue.TrackPending();
}
