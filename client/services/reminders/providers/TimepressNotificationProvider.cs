using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Services;

/// <summary>The time for a task of the tale runs out.</summary>
[LocalizationPrefix("Misc.Timepress")]
public sealed class TimepressNotificationProvider : NotificationProvider
{
    static readonly Lkey TimepressFinish = "One task of the tale ends soon. All others can wait.";

    /// <summary>Left for the task when the player is told.</summary>
    public Duration timepressTime = Duration.Minutes(15);

    /// <summary>From now until the reminder of one that has less.</summary>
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
