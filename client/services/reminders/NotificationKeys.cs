namespace Corvane.Services;

static class NotificationKeys
{
    /// <summary>From whom all reminders are.</summary>
    public static readonly Lkey SimpleNotificationTitle = "Corvane";

    /// <summary>When nothing else is to be told.</summary>
    public static readonly LkeyList SimpleNotification = new(5);
}
