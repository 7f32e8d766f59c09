namespace Corvane.Services;

/// <summary>How the client tells the statistics service what happened.</summary>
public static class AnalyticsExt
{
    public static void ClientTrack(this AnalyticsEvent analyticsEvent) => Log.Info($"[ANALYTICS CLIENT] {analyticsEvent}");
}
