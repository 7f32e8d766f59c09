using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Brings events to the statistics service, one after the other. What can't be sent waits, also for the next start of the game.</summary>
sealed class AnalyticsQueue : Component
{
    /// <summary>After a day without a connection the server gets its events in portions.</summary>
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

    /// <summary>After a failure the next event, or the next start of the game, tries again.</summary>
    public void TrackPending()
    {
        if (_delivery.IsCompleted)
            _delivery = Deliver();
    }

    protected override void OnCreate()
    {
        Own(App.PauseChanged.Follow(_ => Save()));
        Own(App.Quitting.Follow(Save));
    }

    void Save()
    {
        try
        {
            _file.Write(_pending);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // A full disk is told of by what players need.
            Log.Warning($"Events for statistics can't be kept: {failure.Message}");
        }
    }

    async Task Deliver()
    {
        try
        {
            while (_pending.Count > 0)
            {
                // What happens in one frame goes together.
                await Wait.NextFrame;
                while (!Connection.EstablishedStat)
                {
                    // So that a long wait leaves nothing for the end, and a killed game little to lose.
                    Save();
                    await Wait.RealSeconds(1);
                    // Another one has read them by now.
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

    /// <summary>With the game's own connection, whose server adds what it knows of the player.</summary>
    async Task<int> SendBatch()
    {
        var batch = _pending.GetRange(0, Math.Min(_pending.Count, LargestBatch));
        await new Status.TrackEvents { events = batch }.WaitForServerApprove();
        return batch.Count;
    }

    /// <summary>Past the game's server, while the player isn't logged in.</summary>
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
