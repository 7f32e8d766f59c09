namespace Corvane;

// Analytics events about new levels and tutorials.
// Most tutorials have an id. Context tutorials explain a certain item, such as a new skin, and are identified by this item instead.
// For both kinds, an event without a step means that the whole tutorial is complete.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent LevelUp(int level) => Create(DetailType.Levelup).AddData("level", level).AddPlayerDetails();

    /// <summary>Creates the analytics event that tells whether the player could afford the next purchases, before and after a level-up.</summary>
    /// <param name="level">The new level.</param>
    public static AnalyticsEvent MoneyDeficitLevelUpUpdate(AnalyticsMoneyDeficitDetails details, int level) =>
        Create(DetailType.PlayerDeficits).AddData("level", level).AddData("details", details.ToJsonString());

    public static AnalyticsEvent TutorialComplete(TutorialId id) => Create(DetailType.Tutorial).AddData("id", (int)id);

    public static AnalyticsEvent TutorialStepComplete(TutorialId id, int step, string label) => TutorialComplete(id).AddTutorialStep(step, label);

    /// <param name="about">The item that the tutorial explains.</param>
    /// <param name="location">The part of the game in which the tutorial takes place.</param>
    public static AnalyticsEvent ContextTutorialComplete(ItemId about, LocationType location) =>
        Create(DetailType.ContextTutorial, location).AddData("source_id", about);

    public static AnalyticsEvent ContextTutorialStepComplete(ItemId about, LocationType location, int step, string label) =>
        ContextTutorialComplete(about, location).AddTutorialStep(step, label);

    /// <summary>Limits the event to a single step of the tutorial.</summary>
    /// <param name="step">The number of reported steps before this one. Steps without a label aren't reported.</param>
    /// <param name="label">The name of the step in reports.</param>
    AnalyticsEvent AddTutorialStep(int step, string label) => AddData("step_id", step).AddData("step", label);
}
