using Corvane.Modules;
using Corvane.Network;
using Tmds.DBus.Protocol;

namespace Corvane.Services;

/// <summary>Reminds players of their town while the game is minimised. <c>content/singletons/NotificationService.json</c> lists of what.</summary>
public sealed class NotificationService : ScriptableSingletonContainer<NotificationService, NotificationProvider>
{
    /// <summary>Who has only begun isn't called back.</summary>
    const int MinLevel = 4;

    /// <summary>None comes sooner after the player has left.</summary>
    public Duration NearTime = Duration.Minutes(5);

    /// <summary>From one to the next.</summary>
    public Duration MinimalPeriod = Duration.Minutes(30);

    public AppPlatform Platforms = AppPlatform.Any;

    /// <summary>Desktops without a session bus show no notifications of programs.</summary>
    internal static INotificationSender sender { get; set; } = DBusAddress.Session is { } bus ? new DesktopNotificationSender(bus) : new NoneNotificationSender();

    public bool IsEnable => Platforms.HasFlag(AppVersion.Platform);

    /// <summary>The title, which is the first line or sentence of a reminder, and its text, which is the rest. Where there is only one, its first words make the title.</summary>
    public static string[] GetMessageParts(LString key)
    {
        string text = key.ToString();
        string[] parts = text.Split('\n');
        if (parts.Length < 2)
            parts = text.Split(['.', '!', '?'], 2);
        if (parts.Length < 2 || parts[1].Length < 3)
        {
            string[] words = text.Split(' ');
            int title = Math.Clamp(words.Length / 3, 1, 5);
            return [string.Join(' ', words.Take(title)), string.Join(' ', words.Skip(title))];
        }
        parts[0] += text[parts[0].Length];
        return [.. parts.Select(part => part.Trim())];
    }

    /// <summary>The game loads: goes through all reminders once. The first time takes longer than a frame, and players would notice it when they leave.</summary>
    public void Initialize()
    {
        // They have left already if it has started anew meanwhile.
        if (App.Window.IsMinimised)
            FillSchedule();
        else if (IsEnable)
            Plan();
    }

    /// <summary>Puts off those that would come too soon after another.</summary>
    /// <param name="plan">In the order of their times.</param>
    /// <param name="earliest">For the first one.</param>
    internal void Spread(IEnumerable<NotificationInfo> plan, Timestamp earliest)
    {
        foreach (var notification in plan)
        {
            if (!notification.ignoreMinimalPeriod)
                notification.time = Timestamp.Max(notification.time, earliest);
            earliest = notification.time + MinimalPeriod;
        }
    }

    /// <summary>The player leaves: schedules what there will be to tell them.</summary>
    public void FillSchedule()
    {
        if (!IsEnable)
            return;
        sender.ClearAll();
        if (Profile.current != null && Inventory.InstanceReadonly.level >= MinLevel)
            Plan().ForEach(sender.Schedule);
    }

    /// <summary>The player is back.</summary>
    public void ClearAll()
    {
        if (IsEnable)
            sender.ClearAll();
    }

    List<NotificationInfo> Plan()
    {
        // One that is put off keeps its place among the others.
        List<NotificationInfo> plan = [.. GetNotifications().OrderBy(notification => notification.time.value)];
        Spread(plan, Timestamp.Now + NearTime);
        return plan;
    }

    /// <summary>Of those that read alike only the last one, in the place of the first.</summary>
    ICollection<NotificationInfo> GetNotifications()
    {
        var byText = new OrderedDictionary<string, NotificationInfo>();
        foreach (var provider in elements)
            try
            {
                foreach (var notification in provider.Notifications().Where(notification => !notification.time.Passed))
                    byText[notification.message.ToString()] = notification;
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
        return byText.Values;
    }
}
