namespace Corvane.Services;

/// <summary>Writes reminders to the log. Used on systems without a D-Bus session bus, such as Windows.</summary>
sealed class NoneNotificationSender : INotificationSender
{
    public void Schedule(NotificationInfo notification) => Log.Info($"Notification {notification}");
}
