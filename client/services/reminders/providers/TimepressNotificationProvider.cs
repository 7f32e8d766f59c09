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
        var (tales, earliest) = (Tales.InstanceReadonly, Timestamp.Now + nearTime);
        var ends = (GameSceneTales.Get()?.ActiveTale?.Actions ?? []).OfType<TimepressTaleActionData>()
            .Where(tales.IsActiveAndParentsRewarded)
            .Select(action => tales.GetProgress(action)!.finishTime)
            .Where(end => !end.IsNull && end >= earliest);
        return ends.Any() ? [new(TimepressFinish, Timestamp.Max(earliest, ends.Min() - timepressTime), ignoreMinimalPeriod: true)] : [];
    }
}
