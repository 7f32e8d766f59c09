namespace Corvane.Services;

/// <summary>Reminds the player of the game in general, even if nothing has happened in the town.</summary>
public sealed class SimpleNotificationProvider : NotificationProvider
{
    /// <summary>The times from now until each reminder. Each one has its own text.</summary>
    public Duration[] TimesPeriod = [Duration.Hours(4), Duration.Days(1), Duration.Days(2), Duration.Days(3), Duration.Days(7)];

    public override IEnumerable<NotificationInfo> Notifications() =>
        TimesPeriod.Zip(NotificationKeys.SimpleNotification, (period, text) => new NotificationInfo(text, Timestamp.Now + period));
}
