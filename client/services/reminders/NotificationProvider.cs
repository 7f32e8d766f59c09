namespace Corvane.Services;

/// <summary>The base class of providers. Each one creates the reminders of one part of the game.</summary>
public abstract class NotificationProvider : ScriptableComponent
{
    /// <summary>Returns the reminders for the current state of the profile. The caller ignores those whose time has passed.</summary>
    public abstract IEnumerable<NotificationInfo> Notifications();

    protected static bool AreNear(Timestamp a, Timestamp b, Duration distance) => Math.Abs((a - b).value) < distance.value;
}
