namespace Corvane.Client.Tests;

/// <summary>Stores the reminders that the game schedules, instead of passing them to the desktop's notifications.</summary>
sealed class Reminders : INotificationSender, IDisposable
{
    readonly INotificationSender _usual = NotificationService.sender;
    readonly List<string> _scheduled = [];

    public Reminders() => NotificationService.sender = this;

    /// <summary>The scheduled reminders, one per line: the minutes from now, and the title.</summary>
    public string Scheduled => string.Join('\n', _scheduled);

    void INotificationSender.ClearAll() => _scheduled.Clear();

    void INotificationSender.Schedule(NotificationInfo notification) =>
        _scheduled.Add($"{notification.time.TimeLeft.value / 60} {NotificationService.GetMessageParts(notification.message)[0]}");

    public void Dispose() => NotificationService.sender = _usual;
}
