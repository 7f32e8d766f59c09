namespace Corvane.Services;

/// <summary>Tells the statistics service how long each step of a start took.</summary>
public sealed class AnalyticsLoadingScope
{
    double? _lastStepTime;

    public void ClientTrack(LoadingStep step)
    {
        double now = App.Clock.Now, duration = now - (_lastStepTime ?? now);
        _lastStepTime = now;
        AnalyticsEvent.Loading(step, (float)duration, Analytics.InternetReachability).ClientTrack();
    }
}
