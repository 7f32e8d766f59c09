namespace Corvane;

/// <summary>
/// The client's game clock. It follows the server's, forward at once, and back only when it is more than 5 seconds off:
/// smaller corrections would let finished timers run again.
/// </summary>
/// <param name="sinceStartup">A clock that nobody can set; for tests another one than the process's own.</param>
sealed class ClientClock(Func<Duration>? sinceStartup = null)
{
    static readonly Duration Tolerance = new(5);

    readonly Func<Duration> _sinceStartup = sinceStartup ?? (() => Duration.RealtimeSinceStartup);

    /// <summary>The server's time when the program started, or the time at which the clock stands still.</summary>
    Timestamp _serverSyncedTime;

    bool _timeIsFrozen;

    public Timestamp Time { get; private set; } = GameTime.realtime;

    /// <summary>Sets the clock from a server time.</summary>
    /// <param name="currentServerTime">Unset goes back to the device's clock.</param>
    /// <param name="force">The new time holds at once, not from the next frame on.</param>
    /// <param name="frozen">The clock stands still at that time.</param>
    public void SyncWithServerTime(Timestamp currentServerTime, bool force, bool frozen)
    {
        _timeIsFrozen = frozen;
        _serverSyncedTime = frozen || currentServerTime.IsNull ? currentServerTime : currentServerTime - _sinceStartup();
        if (force)
            UpdateCurrentFrameTime();
    }

    /// <summary>Moves the clock on; once a frame.</summary>
    /// <returns>Whether the time changed.</returns>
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
