namespace Corvane;

// The durations after which the client reacts to a slow network or to an absent player.
public partial class GlobalConfigs
{
    /// <summary>The duration after which an unanswered request makes the client show the icon for a slow network.</summary>
    public Duration WifiLoaderRequestTimeout = Duration.Seconds(10);

    /// <summary>The duration of an attempt to reconnect after which the client shows the icon for a slow network.</summary>
    public Duration WifiLoaderReconnectTimeout = Duration.Seconds(5);

    /// <summary>The game reconnects if its window was minimised for longer than this.</summary>
    public Duration MinimalSleepTimeoutForReconnect = Duration.Seconds(20);

    /// <summary>The time without a click after which the player counts as idle.</summary>
    public Duration GameIdleTime = Duration.Seconds(90);
}
