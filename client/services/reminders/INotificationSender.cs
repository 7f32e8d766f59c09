namespace Corvane.Services;

/// <summary>Takes reminders to the player, who looks at something else.</summary>
interface INotificationSender
{
    /// <summary>Takes back all of them, those that the player sees already, too.</summary>
    void ClearAll();

    void Schedule(NotificationInfo notification);
}
