namespace Corvane.Services;

/// <summary>A reminder that the player gets while the game is minimised.</summary>
public sealed class NotificationInfo(LString message, Timestamp time, bool ignoreMinimalPeriod = false)
{
    /// <summary>The title and the text, which <see cref="NotificationService.GetMessageParts"/> separates.</summary>
    /// <remarks>If several reminders have the same message, only one is shown.</remarks>
    public LString message { get; } = message;

    /// <summary>The time at which the reminder appears. The service can postpone it.</summary>
    public Timestamp time { get; set; } = time;

    /// <summary>Whether the reminder must not be postponed, because it would be useless later. It still postpones others.</summary>
    public bool ignoreMinimalPeriod { get; } = ignoreMinimalPeriod;

    public override string ToString() => $"\"{message}\" scheduled for {time}";
}
