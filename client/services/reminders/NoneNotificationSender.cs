namespace Corvane.Services;

/// <summary>Writes reminders to the log. Used on desktops that can't show notifications.</summary>
sealed class NoneNotificationSender : INotificationSender
{
    public void Schedule(NotificationInfo notification) => Log.Info($"Notification {notification}");
}
