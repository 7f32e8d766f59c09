namespace Corvane.Services;

/// <summary>Knows what one side of the game can remind the player of.</summary>
public abstract class NotificationProvider : ScriptableComponent
{
    /// <summary>As the profile stands now. Moments that have passed don't matter.</summary>
    public abstract IEnumerable<NotificationInfo> Notifications();

    protected static bool AreNear(Timestamp a, Timestamp b, Duration distance) => Math.Abs((a - b).value) < distance.value;
}
