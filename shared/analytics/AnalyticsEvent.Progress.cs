namespace Corvane;

// Analytics events about the player's general progress.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent LevelUp(int level) => Create(DetailType.Levelup).AddData("level", level).AddPlayerDetails();

    public static AnalyticsEvent MoneyDeficitLevelUpUpdate(AnalyticsMoneyDeficitDetails details, int level) =>
        Create(DetailType.PlayerDeficits).AddData("level", level).AddData("details", details.ToJsonString());

    public static AnalyticsEvent TutorialComplete(TutorialId id) => Create(DetailType.Tutorial).AddData("id", (int)id);

    public static AnalyticsEvent TutorialStepComplete(TutorialId id, int step, string label) =>
        Create(DetailType.Tutorial).AddData("id", (int)id).AddData("step_id", step).AddData("step", label);

    public static AnalyticsEvent ContextTutorialComplete(ItemId about, LocationType location) =>
        Create(DetailType.ContextTutorial, location).AddData("source_id", about);

    public static AnalyticsEvent ContextTutorialStepComplete(ItemId about, LocationType location, int step, string label) =>
        Create(DetailType.ContextTutorial, location).AddData("source_id", about).AddData("step_id", step).AddData("step", label);
}
