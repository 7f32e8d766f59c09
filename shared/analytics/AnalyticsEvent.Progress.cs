namespace Corvane;

// The player's progress as a whole.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent LevelUp(int level) => Create(DetailType.Levelup)
        .AddData("level", level)
        .AddData("details", AnalyticsPlayerDetails.ToJsonString());
}
