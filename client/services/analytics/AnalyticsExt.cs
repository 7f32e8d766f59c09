namespace Corvane.Services;

/// <summary>How the client tells the statistics service what happened.</summary>
public static class AnalyticsExt
{
    static AnalyticsQueue Queue => Utils.GetGlobalScript<AnalyticsQueue>();

    public static void ClientTrack(this AnalyticsEvent analyticsEvent)
    {
        Log.Info($"[ANALYTICS CLIENT] {analyticsEvent}");
        Queue.Add(analyticsEvent);
    }

    /// <summary>Sends what waits, also from the game's last run.</summary>
    public static void TrackPending() => Queue.TrackPending();
}
