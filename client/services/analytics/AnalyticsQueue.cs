using Corvane.Network;

namespace Corvane.Services;

/// <summary>Sends events to the analytics service. Events that can't be sent are kept, if necessary until the next run of the game.</summary>
sealed class AnalyticsQueue : Component
{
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
        Own(App.PauseChanged.Follow(_ => Save(isEnd: false)));
        Own(App.Quitting.Follow(() => Save(isEnd: true)));
    }

    /// <param name="isEnd">Whether the game ends. If another program has locked the file, this save then waits. Otherwise, the next one tries again.</param>
    void Save(bool isEnd)
    {
        try
        {
            _file.Write(_pending, maxWait: isEnd ? null : TimeSpan.Zero);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Only log this. If the disk is full, the player gets a message when the farm can't be saved.
            if (isEnd || failure is not FileInUseException)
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
                bool isConnected = await WaitForConnection();
                if (!isConnected)
                    return;
                int sent = Connection.Established ? await SendBatch() : await SendFirst();
                _pending.RemoveRange(0, sent);
                _file.Forget(sent, isLast: _pending.Count == 0);
            }
        }
        catch (Exception failure)
        {
            Log.Warning($"<b><color=red>Send analytic failed</color></b>\n{failure.Message}");
            Save(isEnd: false);
        }
    }

    /// <summary>Waits until events can be sent, with or without a login. Saves them regularly, so that little is lost if the game is killed.</summary>
    /// <returns>False if the queue was destroyed. Tests do this to simulate a new run, whose queue then sends the saved events.</returns>
    async Task<bool> WaitForConnection()
    {
        while (!Connection.EstablishedStat)
        {
            Save(isEnd: false);
            await Wait.RealSeconds(1);
            if (IsDestroyed)
                return false;
        }
        return true;
    }

    /// <summary>Sends several events through the game server, which adds data about the player. Returns their number.</summary>
    async Task<int> SendBatch()
    {
        // After a day without a connection, more events than this can be waiting.
        List<AnalyticsEvent> batch = [.. _pending.Take(500)];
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
