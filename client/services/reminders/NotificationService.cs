using Corvane.Network;
using Tmds.DBus.Protocol;

namespace Corvane.Services;

/// <summary>Reminds players of their town while the game is minimised. <c>content/singletons/NotificationService.json</c> lists the providers.</summary>
public sealed class NotificationService : ScriptableSingletonContainer<NotificationService, NotificationProvider>
{
    /// <summary>The level from which players get reminders.</summary>
    const int MinLevel = 4;

    /// <summary>The minimum time between minimising the game and the first reminder.</summary>
    public Duration NearTime = Duration.Minutes(5);

    /// <summary>The minimum time between two reminders.</summary>
    public Duration MinimalPeriod = Duration.Minutes(30);

    public AppPlatform Platforms = AppPlatform.Any;

    /// <summary>Shows the reminders. Without a D-Bus session bus, there are no notifications, and the reminders are only logged.</summary>
    internal static INotificationSender sender { get; set; } = DBusAddress.Session is { } bus
        ? new DesktopNotificationSender(bus)
        : new NoneNotificationSender();

    public bool IsEnable => Platforms.HasFlag(AppVersion.Platform);

    /// <summary>Divides a reminder into its title and its text. The title is the first line or sentence. If there is only one, it is the first words.</summary>
    /// <returns>The title and the text. If the reminder has more than two lines, the others follow, but aren't shown.</returns>
    public static string[] GetMessageParts(LString key)
    {
        string reminder = key.ToString();
        string[] parts = reminder.Split('\n');
        int sentenceEnd = reminder.IndexOfAny(['.', '!', '?']);
        if (parts.Length == 1 && sentenceEnd >= 0)
            parts = [reminder[..(sentenceEnd + 1)], reminder[(sentenceEnd + 1)..]];
        // One or two characters are no text, but the end of the title, such as the last dots of an ellipsis.
        bool hasText = parts.Length > 1 && parts[1].Length > 2;
        if (hasText)
            return [.. parts.Select(part => part.Trim())];
        string[] words = reminder.Split(' ');
        int titleWords = Math.Clamp(words.Length / 3, 1, 5);
        return [string.Join(' ', words.Take(titleWords)), string.Join(' ', words.Skip(titleWords))];
    }

    /// <summary>Calculates all reminders once while the game loads. The first calculation is slow, and would otherwise delay minimising the game.</summary>
    public void Initialize()
    {
        // Reminders are usually scheduled when the player minimises the game. If it is already minimised, for example after a restart, schedule them now.
        if (App.Window.IsMinimised)
            FillSchedule();
        else if (IsEnable)
            _ = Plan();
    }

    /// <summary>Schedules all reminders. Called when the player minimises the game.</summary>
    public void FillSchedule()
    {
        if (!IsEnable)
            return;
        sender.ClearAll();
        if (Profile.current != null && Inventory.InstanceReadonly.level >= MinLevel)
            Plan().ForEach(sender.Schedule);
    }

    /// <summary>Removes all reminders. Called when the player returns to the game.</summary>
    public void ClearAll()
    {
        if (IsEnable)
            sender.ClearAll();
    }

    /// <summary>Postpones reminders that would come too soon after the previous one.</summary>
    /// <param name="plan">The reminders, sorted by time.</param>
    /// <param name="earliest">The earliest time for the first reminder.</param>
    internal void Spread(IEnumerable<NotificationInfo> plan, Timestamp earliest)
    {
        foreach (var notification in plan)
        {
            if (!notification.ignoreMinimalPeriod)
                notification.time = Timestamp.Max(notification.time, earliest);
            // If this reminder can't be postponed, the previous one may come after it. The next one can then be too close to the previous one.
            earliest = notification.time + MinimalPeriod;
        }
    }

    /// <summary>Collects the reminders of all providers and decides when each of them appears.</summary>
    List<NotificationInfo> Plan()
    {
        // The reminders are sorted before some are postponed, so that they keep their order.
        List<NotificationInfo> plan = [.. GetNotifications().OrderBy(notification => notification.time.value)];
        Spread(plan, Timestamp.Now + NearTime);
        return plan;
    }

    /// <summary>Returns the reminders of all providers. If several have the same text, only the last of them is included.</summary>
    ICollection<NotificationInfo> GetNotifications()
    {
        var byText = new OrderedDictionary<string, NotificationInfo>();
        foreach (var provider in elements)
            Guard.Run(() =>
            {
                foreach (var notification in provider.Notifications().Where(notification => !notification.time.Passed))
                    byText[notification.message.ToString()] = notification;
            });
        return byText.Values;
    }
}
