namespace Corvane.Services;

/// <summary>The town is still there.</summary>
public sealed class SimpleNotificationProvider : NotificationProvider
{
    /// <summary>From now on. There is a text for each of them.</summary>
    public Duration[] TimesPeriod = [Duration.Hours(4), Duration.Days(1), Duration.Days(2), Duration.Days(3), Duration.Days(7)];

    public override IEnumerable<NotificationInfo> Notifications() =>
        TimesPeriod.Zip(NotificationKeys.SimpleNotification, (period, text) => new NotificationInfo(text, Timestamp.Now + period));
}
