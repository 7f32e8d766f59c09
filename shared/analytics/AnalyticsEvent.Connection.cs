using System.Globalization;

namespace Corvane;

// Analytics events about the client's start, its connection to the server, and errors in both.
//
// All kinds of events share the same few names for their values. So these names can be misleading: the duration of a loading step is called "amount", and the
// size of its downloads "result". The parameters tell what the values are.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when a step of the game's start is complete.</summary>
    /// <param name="step">The completed step.</param>
    /// <param name="duration">The time since the previous step, in seconds.</param>
    /// <param name="size">The size of the data that was downloaded during the step, in MiB. Sent as text with four decimals.</param>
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

    // The methods named Error create the same kind of event, each for another situation.

    /// <summary>Creates the analytics event to send when the game can't start, because a part of its content can't be loaded.</summary>
    /// <param name="errorType">The name of the error, such as "NotEnoughSpace".</param>
    public static AnalyticsEvent Error(string errorType) => Create(DetailType.Error).AddData("error_code", errorType);

    /// <summary>Creates the analytics event to send when the game can't start for another reason.</summary>
    /// <param name="exception">The cause. Its type is sent as the source of the error, and its stack trace as details.</param>
    public static AnalyticsEvent Error(ErrorType errorType, Exception exception) =>
        Error(errorType, tryReconnect: false, source: exception.GetType().Name).AddData("details", SharedUtils.GetStackTrace(exception));

    /// <summary>Creates the analytics event to send when an error ends the connection, for example if the server refuses a request.</summary>
    /// <remarks>Not used for lost connections, which <see cref="Reconnect"/> reports after the next login.</remarks>
    /// <param name="tryReconnect">Whether the client logs in again automatically.</param>
    /// <param name="source">The last request before the error, such as "Recipes:AddRecipe".</param>
    public static AnalyticsEvent Error(ErrorType errorType, bool tryReconnect, string source) => Error(errorType.ToString(), tryReconnect, source);

    /// <summary>Creates the analytics event for a fault that isn't an <see cref="ErrorType"/>, such as a wrong prediction of the server's response.</summary>
    /// <param name="errorType">The name of the fault, such as "PossibleDesync".</param>
    /// <param name="tryReconnect">Whether the client logs in again automatically.</param>
    /// <param name="source">The request in which the fault has occurred, such as "Recipes:AddRecipe".</param>
    public static AnalyticsEvent Error(string errorType, bool tryReconnect, string source) => Create(DetailType.Error)
        .AddData("error_code", errorType)
        .AddData("try_reconnect", tryReconnect ? 1 : 0)
        .AddData("source", source);

    /// <summary>Creates the analytics event to send when the connection is lost, or when the server responds too late.</summary>
    /// <param name="requestQueue">The number of requests to which the server hasn't responded.</param>
    /// <param name="reconnect">Whether the connection is lost, so that the client logs in again.</param>
    /// <param name="reachability">The kind of internet connection.</param>
    /// <param name="hasInternet">Whether the device can reach the internet.</param>
    public static AnalyticsEvent UnstableConnection(int requestQueue, bool reconnect, string reachability, bool hasInternet) =>
        Create(DetailType.UnstableConnection)
            .AddData("request_queue", requestQueue)
            .AddData("reconnect", reconnect ? 1 : 0)
            .AddData("internet_reachability", reachability)
            .AddData("has_internet", hasInternet ? 1 : 0);

    /// <summary>Creates the analytics event to send after the first login that follows lost connections.</summary>
    /// <param name="reconnectCounter">The number of lost connections and failed attempts to connect since the previous event of this kind.</param>
    /// <param name="dialogCounter">How many of them made the game restart.</param>
    public static AnalyticsEvent Reconnect(int reconnectCounter, int dialogCounter) => Create(DetailType.Reconnect)
        .AddData("reconnect_counter", reconnectCounter)
        .AddData("reconnect_dialog_counter", dialogCounter);
}
