using System.Globalization;

namespace Corvane;

// Analytics events about the client's start and its connection to the server.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when a step of the game's start is complete.</summary>
    /// <param name="step">The completed step.</param>
    /// <param name="duration">The time since the previous step, in seconds.</param>
    /// <param name="size">The size of the data that was downloaded during the step, in MiB.</param>
    /// <param name="speed">The download speed, in megabits per second.</param>
    /// <param name="reachability">The kind of internet connection.</param>
    /// <param name="isNewVersion">Whether this is the first run after the installation or an update of the game.</param>
    public static AnalyticsEvent Loading(LoadingStep step, float duration, float size, float speed, string reachability, bool isNewVersion) =>
        Create(DetailType.Loading)
            .AddData("step", step)
            .AddData("id", (int)step)
            .AddData("amount", duration)
            .AddData("result", size.ToString("F4", CultureInfo.InvariantCulture))
            .AddData("speed", speed)
            .AddData("internet_reachability", reachability)
            .AddData("source_extra", isNewVersion ? 1 : 0);

    /// <summary>Creates the analytics event to send when the game can't start.</summary>
    public static AnalyticsEvent Error(ErrorType errorType, Exception exception) =>
        Error(errorType, tryReconnect: false, exception.GetType().Name).AddData("details", SharedUtils.GetStackTrace(exception));

    /// <summary>Creates the analytics event to send when the game can't load its content.</summary>
    public static AnalyticsEvent Error(string errorType) => Create(DetailType.Error).AddData("error_code", errorType);

    public static AnalyticsEvent Error(ErrorType errorType, bool tryReconnect, string methodName) =>
        Error(errorType.ToString(), tryReconnect, methodName);

    public static AnalyticsEvent Error(string errorType, bool tryReconnect, string methodName) => Create(DetailType.Error)
        .AddData("error_code", errorType)
        .AddData("try_reconnect", tryReconnect ? 1 : 0)
        .AddData("source", methodName);

    public static AnalyticsEvent UnstableConnection(int requestQueue, bool reconnect, string reachability, bool hasInternet) =>
        Create(DetailType.UnstableConnection)
            .AddData("request_queue", requestQueue)
            .AddData("reconnect", reconnect ? 1 : 0)
            .AddData("internet_reachability", reachability)
            .AddData("has_internet", hasInternet ? 1 : 0);

    public static AnalyticsEvent Reconnect(int reconnectCounter, int dialogCounter) => Create(DetailType.Reconnect)
        .AddData("reconnect_counter", reconnectCounter)
        .AddData("reconnect_dialog_counter", dialogCounter);
}
