namespace Corvane.Services;

/// <summary>Tells the network whose advertisements brought the player how far they have come. It isn't there on this platform.</summary>
public static class FacebookEvents
{
    public static bool IsInitialized => false;

    /// <param name="name">As the network knows it.</param>
    /// <param name="valueToSum">Added up over all players.</param>
    /// <param name="parameters">More about it.</param>
    public static void LogEvent(string name, float valueToSum, Dictionary<string, object> parameters) => throw new PlatformNotSupportedException();
}
