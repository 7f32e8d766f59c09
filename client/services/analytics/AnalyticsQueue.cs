using Corvane.Network;

namespace Corvane.Services;

/// <summary>Sends events to the analytics service. Events that can't be sent are kept, if necessary until the next run of the game.</summary>
sealed class AnalyticsQueue : Component
{
    /// <summary>The highest number of events in one request. After a day without a connection, more can be waiting.</summary>
    const int LargestBatch = 500;

    readonly AnalyticsFile _file = new(Path.Combine(App.Platform.DataFolder, "analyticsEvents"));
    readonly List<AnalyticsEvent> _pending;
    Task _delivery = Task.CompletedTask;

    public AnalyticsQueue() => _pending = _file.Read();

    public void Add(AnalyticsEvent analyticsEvent)
    {
        _pending.Add(analyticsEvent);
        TrackPending();
    }

    /// <summary>Starts to send the waiting events. If that fails, the next event or the next start of the game tries again.</summary>
    public void TrackPending()
    {
        if (_delivery.IsCompleted)
            _delivery = Deliver();
    }

    protected override void OnCreate()
    {
        Own(App.PauseChanged.Follow(_ => Save()));
        Own(App.Quitting.Follow(() => Save(maxWait: null)));
    }

    /// <summary>Saves the events without waiting for a locked file, because the game is being played. The next save tries again.</summary>
    void Save() => Save(TimeSpan.Zero);

    void Save(TimeSpan? maxWait)
    {
        try
        {
            _file.Write(_pending, maxWait);
        }
        catch (FileInUseException) when (maxWait == TimeSpan.Zero)
        {
            // The next save tries again.
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Only log this. If the disk is full, the player gets a message when the farm can't be saved.
            Log.Warning($"Analytics events can't be saved: {failure.Message}");
        }
    }

    async Task Deliver()
    {
        try
        {
            while (_pending.Count > 0)
            {
                // Wait, so that events of the same frame are sent together.
                await Wait.NextFrame;
                while (!Connection.EstablishedStat)
                {
                    // Events are saved regularly while there is no connection. Little is lost then if the game is killed.
                    Save();
                    await Wait.RealSeconds(1);
                    // Tests replace the queue to simulate a new start of the program. The new queue then sends the saved events instead of this one.
                    if (IsDestroyed)
                        return;
                }
                int sent = Connection.Established ? await SendBatch() : await SendFirst();
                _pending.RemoveRange(0, sent);
                _file.Forget(sent, isLast: _pending.Count == 0);
            }
        }
        catch (Exception failure)
        {
            Log.Warning($"<b><color=red>Send analytic failed</color></b>\n{failure.Message}");
            Save();
        }
    }

    /// <summary>Sends several events through the game server, which adds data about the player. Returns their number.</summary>
    async Task<int> SendBatch()
    {
        var batch = _pending.GetRange(0, Math.Min(_pending.Count, LargestBatch));
        await new Status.TrackEvents { events = batch }.WaitForServerApprove();
        return batch.Count;
    }

    /// <summary>Sends the first event directly to the analytics service, because the player isn't logged in. Returns 1, the number of sent events.</summary>
    async Task<int> SendFirst()
    {
        var first = _pending[0];
        if (Profile.current is ClientProfile { initialized: true } profile)
            first.AddClientProfileData(profile);
        else if (Analytics.GetLastProfileData(Connection.DeviceId) is { } last)
            first.AddPersistantProfileData(last);
        first.AddDataFromClient(AppVersion.AnalyticsPlatform, Session.Id);
        using (SimpleLogProfiler.Use($"<b>Event send via HTTP</b> {first}"))
            await Connection.Current!.SendStatistic(first);
        return 1;
    }
}
