namespace Corvane.Services;

/// <summary>Shows reminders to the player while the game is minimised.</summary>
interface INotificationSender
{
    /// <summary>Removes all reminders, including those that are already visible.</summary>
    void ClearAll() { }

    void Schedule(NotificationInfo notification);
}
