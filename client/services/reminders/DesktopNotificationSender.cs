namespace Corvane.Services;

/// <summary>Shows reminders among the notifications of the desktop. It waits for the next one itself, so none comes once the game has ended.</summary>
/// <param name="bus">The address of the session bus.</param>
sealed class DesktopNotificationSender(string bus) : INotificationSender
{
    /// <summary>Whatever is later was held up: the computer has slept.</summary>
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

    /// <summary>The last of those that were held up stands for all of them, and the next one doesn't come right behind it.</summary>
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
            // There may be a bus, but nobody on it who shows them.
            Log.Warning($"Failed to show notification {notification}: {failure.Message}");
            return DesktopNotifications.None;
        }
    }

    /// <summary>It may be on its way still.</summary>
    async Task Close(Task<uint> shown)
    {
        if (await shown is var id and not DesktopNotifications.None)
            await _desktop.Close(id);
    }
}
