namespace Corvane.Services;

/// <summary>One reminder.</summary>
public sealed class NotificationInfo(LString message, Timestamp time, bool ignoreMinimalPeriod = false)
{
    /// <summary>Of those that read alike only one comes. See <see cref="NotificationService.GetMessageParts"/>.</summary>
    public LString message { get; } = message;

    /// <summary>The service may put it off.</summary>
    public Timestamp time { get; set; } = time;

    /// <summary>It is worth nothing later.</summary>
    public bool ignoreMinimalPeriod { get; } = ignoreMinimalPeriod;

    public override string ToString() => $"\"{message}\" scheduled for {time}";
}
