using Corvane.Story;

namespace Corvane.Services;

/// <summary>Reminds the player that the time for an action of the current tale is nearly over.</summary>
[LocalizationPrefix("Misc.Timepress")]
public sealed class TimepressNotificationProvider : NotificationProvider
{
    static readonly Lkey TimepressFinish = "One of the tale's tasks ends soon. The others can wait.";

    /// <summary>The time between the reminder and the deadline of the action.</summary>
    public Duration timepressTime = Duration.Minutes(15);

    /// <summary>The minimum time from now until the reminder. Actions that end sooner get no reminder.</summary>
    public Duration nearTime = Duration.Minutes(5);

    public override IEnumerable<NotificationInfo> Notifications()
    {
        var earliest = Timestamp.Now + nearTime;
        var next = (GameSceneTales.Get()?.ActiveTale?.Actions ?? []).OfType<TimepressTaleActionData>()
            .Where(Tales.InstanceReadonly.IsActiveAndParentsRewarded)
            .Select(action => Tales.InstanceReadonly.GetProgress(action)!)
            .Where(progress => !progress.finishTime.IsNull && progress.finishTime >= earliest)
            .MinBy(progress => progress.finishTime);
        return next == null ? [] : [new(TimepressFinish, Timestamp.Max(earliest, next.finishTime - timepressTime), ignoreMinimalPeriod: true)];
    }
}
