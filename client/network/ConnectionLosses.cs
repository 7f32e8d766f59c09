using Corvane.Services;

namespace Corvane.Network;

/// <summary>Counts lost connections in the settings of the device, until the next login reports them to analytics.</summary>
static class ConnectionLosses
{
    /// <summary>The names of two counters: for losses and failed logins, and for the restarts after them.</summary>
    const string ReconnectCounter = "reconnectCounter", DialogCounter = "reconnectDialogCounter";

    public static void Add(bool needsRestart)
    {
        Increment(ReconnectCounter);
        if (needsRestart)
            Increment(DialogCounter);
    }

    /// <summary>Sends the counters to analytics and resets them. Does nothing if no connection was lost.</summary>
    public static void Report()
    {
        var settings = App.Platform.Settings;
        int losses = settings.GetInt(ReconnectCounter), restarts = settings.GetInt(DialogCounter);
        if (losses == 0 && restarts == 0)
            return;
        AnalyticsEvent.Reconnect(losses, restarts).ClientTrack();
        settings.Set(ReconnectCounter, 0);
        settings.Set(DialogCounter, 0);
    }

    static void Increment(string counter) => App.Platform.Settings.Set(counter, App.Platform.Settings.GetInt(counter) + 1);
}
