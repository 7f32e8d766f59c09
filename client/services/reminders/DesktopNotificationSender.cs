namespace Corvane.Services;

/// <summary>Shows reminders as desktop notifications. They appear only while the game is running, because this class waits until each one is due.</summary>
/// <param name="bus">The address of the D-Bus session bus.</param>
sealed class DesktopNotificationSender(string bus) : INotificationSender
{
    /// <summary>The longest delay with which a reminder still appears normally. If the computer slept for longer, <see cref="ShowLate"/> is used.</summary>
    static readonly Duration Tolerance = Duration.Minutes(2);

    readonly DesktopNotifications _desktop = new(bus);
    readonly PriorityQueue<NotificationInfo, int> _waiting = new();
    readonly List<Task<uint>> _shown = [];
    Timer? _timer;

    public void ClearAll()
    {
        _timer?.Stop();
        _waiting.Clear();
        foreach (var shown in _shown)
            Close(shown).Forget();
        _shown.Clear();
    }

    public void Schedule(NotificationInfo notification)
    {
        Log.Info($"Notification {notification}");
        _waiting.Enqueue(notification, notification.time.value);
        WaitForNext();
    }

    void WaitForNext() => Timer.SetTimeout(ref _timer, ShowDue, _waiting.TryPeek(out var next, out _) ? next.time : null);

    void ShowDue()
    {
        NotificationInfo? late = null;
        while (_waiting.TryPeek(out var next, out _) && next.time.Passed)
        {
            _waiting.Dequeue();
            if (next.time.TimePassed <= Tolerance)
                _shown.Add(Show(next));
            else if (!next.ignoreMinimalPeriod)
                late = next;
        }
        if (late != null)
            ShowLate(late);
        WaitForNext();
    }

    /// <summary>Shows one reminder in place of all that are late. The following reminders are postponed, so that the next one doesn't come too soon.</summary>
    void ShowLate(NotificationInfo late)
    {
        _shown.Add(Show(late));
        List<NotificationInfo> rest = [];
        while (_waiting.TryDequeue(out var next, out _))
            rest.Add(next);
        var service = NotificationService.instance!;
        service.Spread(rest, Timestamp.Now + service.MinimalPeriod);
        _waiting.EnqueueRange(rest.Select(next => (next, next.time.value)));
    }

    async Task<uint> Show(NotificationInfo notification)
    {
        try
        {
            string[] parts = NotificationService.GetMessageParts(notification.message);
            return await _desktop.Show(parts[0], parts[1]);
        }
        catch (Exception failure)
        {
            // Some systems have a session bus, but no service that shows notifications.
            Log.Warning($"Failed to show notification {notification}: {failure.Message}");
            return DesktopNotifications.None;
        }
    }

    /// <summary>Closes a notification. If it is still being opened, waits for that first.</summary>
    async Task Close(Task<uint> shown)
    {
        var id = await shown;
        if (id != DesktopNotifications.None)
            await _desktop.Close(id);
    }
}
