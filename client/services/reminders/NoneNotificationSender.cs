namespace Corvane.Services;

/// <summary>For desktops that show no notifications: the log tells what would have come.</summary>
sealed class NoneNotificationSender : INotificationSender
{
    public void ClearAll() { }

    public void Schedule(NotificationInfo notification) => Log.Info($"Notification {notification}");
}
