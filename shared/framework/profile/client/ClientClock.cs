namespace Corvane;

/// <summary>The client's game clock, which follows the server's.</summary>
/// <remarks>
/// If this clock is up to 5 seconds ahead, it waits for the server's, so that a finished recipe stays finished. If it is
/// further ahead, it goes back.
/// </remarks>
/// <param name="sinceStartup">
/// Returns the time since the program started. Null uses <see cref="Duration.RealtimeSinceStartup"/>; tests pass
/// their own clock.
/// </param>
sealed class ClientClock(Func<Duration>? sinceStartup = null)
{
    static readonly Duration Tolerance = new(5);

    readonly Func<Duration> _sinceStartup = sinceStartup ?? (() => Duration.RealtimeSinceStartup);

    /// <summary>
    /// The clock shows this time plus the time since the program started or, while it is frozen, only this time. If null, the clock
    /// shows the device's time.
    /// </summary>
    Timestamp _serverSyncedTime;

    bool _timeIsFrozen;

    public Timestamp Time { get; private set; } = GameTime.realtime;

    /// <summary>Sets the clock to the server's time.</summary>
    /// <param name="currentServerTime">The server's time. <see cref="Timestamp.Null"/> switches to the device's clock.</param>
    /// <param name="force">Whether the clock changes at once instead of with the next frame.</param>
    /// <param name="frozen">Whether the clock then stands still.</param>
    public void SyncWithServerTime(Timestamp currentServerTime, bool force, bool frozen)
    {
        _timeIsFrozen = frozen;
        _serverSyncedTime = frozen || currentServerTime.IsNull ? currentServerTime : currentServerTime - _sinceStartup();
        if (force)
            UpdateCurrentFrameTime();
    }

    /// <summary>Updates the time. Called once per frame.</summary>
    /// <returns>True if the time has changed.</returns>
    public bool UpdateCurrentFrameTime()
    {
        var candidate = _timeIsFrozen ? _serverSyncedTime
            : _serverSyncedTime.IsNull ? GameTime.realtime
            : _serverSyncedTime + _sinceStartup();
        if (candidate <= Time && candidate >= Time - Tolerance)
            return false;
        Time = candidate;
        return true;
    }
}
