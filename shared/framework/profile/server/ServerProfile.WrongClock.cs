namespace Corvane;

// Repairs a profile that was used while the clock was ahead. All times from then lie in the future, so the player would have to wait for them.
public sealed partial class ServerProfile
{
    /// <summary>How far the clock may be behind the profile's latest use. If it is further behind, the next login ends all waiting times.</summary>
    public static readonly Duration ClockTolerance = Duration.Minutes(10);

    bool WasClockAhead => status!.latestTime - time > ClockTolerance;

    /// <summary>Ends everything that the player waits for, such as construction, because the real waiting times are unknown.</summary>
    void EndAllWaits()
    {
        Logger.Current.LogWarning($"The clock was ahead until {status!.latestTime}, so everything that the player waits for ends now");
        ReplaceFutureTimes();
        // Most waits are stored with their end, which is now. Others are stored with their start, so they need one that is long ago. This also ends what
        // really starts now, because nothing distinguishes it from a replaced time.
        var longAgo = time - LongestWait;
        foreach (var module in activeModules.Values.OfType<IStoresStartTimes>())
            module.CorrectStartTimes(start => start == time ? longAgo : start);
        // Loading has replaced the module objects.
        status = GetStatusModule();
    }

    /// <summary>Loads all modules again, and thereby replaces all times in the future, except deadlines, with the current time.</summary>
    void ReplaceFutureTimes()
    {
        // This is a property instead of a parameter because a module that is being loaded can load others, for which it must apply, too.
        acceptedWait = Duration.Zero;
        try
        {
            foreach (var (_, type, _) in Module.prioritiesModule)
            {
                Unload(type);
                LoadForSave(type);
            }
        }
        finally
        {
            acceptedWait = LongestWait;
        }
    }
}
