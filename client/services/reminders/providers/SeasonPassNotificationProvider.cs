namespace Corvane.Services;

/// <summary>Reminds the player of awards and new tasks of the season, and of its end.</summary>
[LocalizationPrefix("Misc.SeasonPass")]
public sealed class SeasonPassNotificationProvider : NotificationProvider
{
    static readonly Lkey FinishSoon = "The lantern walk ends soon. There's still time for a short stroll.";
    static readonly Lkey NewLongTermTasks = "Victoria has new tasks. There are no marks.";

    static readonly LkeyCollection<NotificationTimeout> AvailableAwards = new()
    {
        { NotificationTimeout.OneDay, "Something is hanging on your lantern. It won't fly away." },
        { NotificationTimeout.FourDays, "There's still a parcel on your lantern. The cat is keeping an eye on it." },
        { NotificationTimeout.SevenDays, "Your parcel has been hanging on its lantern for a week. It likes the view." },
    };

    /// <summary>The minimum time between two reminders of the season.</summary>
    public Duration notificationPeriod = Duration.Days(1);

    /// <summary>How long before the end of the season the player is reminded of its skins, if one is still missing.</summary>
    public Duration lastGoldAwardTime = Duration.Days(7);

    /// <summary>How long before the end of the season the player is reminded of this end.</summary>
    public Duration finishSeasonPassTime = Duration.Days(3);

    List<NotificationInfo> notifications = [];

    /// <summary>The number of days between minimising the game and a reminder of available awards.</summary>
    public enum NotificationTimeout
    {
        OneDay = 1,
        FourDays = 4,
        SevenDays = 7,
    }

    /// <summary>Returns the reminders of the season, the most important first. Leaves out a reminder if it is too close to a more important one.</summary>
    public override IEnumerable<NotificationInfo> Notifications()
    {
        notifications = [];
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return notifications;
        bool isSkinMissing = season.data.notificationAwards.Any(award => !season.IsReceived(award.awardIndex, award.isGold));
        if (isSkinMissing)
            TryAddNotification(season.endTime - lastGoldAwardTime, season.data.skinNotification);
        bool hasAwards = season.GetAvailableAwards().Any();
        if (hasAwards || !season.IsLastStage)
            TryAddNotification(season.endTime - finishSeasonPassTime, FinishSoon);
        // Players who only need to hand in quests to complete the next stage are reminded of its awards, too.
        if (hasAwards || season.GetAvailableStage() > season.lastCompletedStage)
            foreach (var timeout in Enum.GetValues<NotificationTimeout>())
                TryAddNotification(Timestamp.Now + Duration.Days((int)timeout), AvailableAwards[timeout]!);
        TryAddNotification(season.NextLongTermQuestStartTime, NewLongTermTasks);
        return notifications;
    }

    void TryAddNotification(Timestamp time, Lkey message)
    {
        if (time.IsActive && !notifications.Exists(other => AreNear(other.time, time, notificationPeriod)))
            notifications.Add(new(message, time));
    }
}
