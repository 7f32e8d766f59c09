namespace Corvane.Services;

static class NotificationKeys
{
    /// <summary>The name of the game, as the sender of all reminders.</summary>
    public static readonly Lkey SimpleNotificationTitle = "Corvane";

    /// <summary>General reminders, which don't depend on what happens in the town.</summary>
    public static readonly LkeyList SimpleNotification = new(5);
}
