namespace Corvane.Client.Tests;

/// <summary>Stands in for the desktop, and takes all reminders.</summary>
sealed class Reminders : INotificationSender, IDisposable
{
    readonly INotificationSender _usual = NotificationService.sender;
    readonly List<string> _scheduled = [];

    public Reminders() => NotificationService.sender = this;

    /// <summary>The minutes from now and the first words of each.</summary>
    public string Scheduled => string.Join('\n', _scheduled);

    void INotificationSender.ClearAll() => _scheduled.Clear();

    void INotificationSender.Schedule(NotificationInfo notification) =>
        _scheduled.Add($"{notification.time.TimeLeft.value / 60} {NotificationService.GetMessageParts(notification.message)[0]}");

    public void Dispose() => NotificationService.sender = _usual;
}
