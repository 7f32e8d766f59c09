namespace Corvane;

// Analytics events about the games of timed events: when players buy lives for them, and when they are offered to continue a lost game.
// All kinds of events share the same few names for their values. So names such as "step" say little; the parameters tell what the values are.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for buying lives for the river race.</summary>
    /// <param name="level">The number of tracks that the player has completed, including skipped ones.</param>
    /// <param name="stage">The number of awards that the player has reached in the event.</param>
    /// <param name="id">The id of the event.</param>
    /// <param name="amount">The number of lives that the player has bought.</param>
    /// <param name="details">The id of the event's run, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameBuyLifeTicket(int level, int stage, ItemId id, int amount, string details) =>
        BuyLifeTicket(DetailType.PlaneMiniGameBuyLifeTicket, level, stage, id, amount, details);

    /// <summary>Creates the analytics event for buying lives for an event with the sorting puzzle, or shovels for the digging event.</summary>
    /// <param name="level">The number of levels that the player has played. Always 0 for the digging event.</param>
    /// <param name="stage">The number of awards that the player has reached in the event. Always 0 for the digging event.</param>
    /// <param name="id">The id of the next level or, for the digging event, of the event.</param>
    /// <param name="amount">The number of lives or shovels that the player has bought.</param>
    /// <param name="details">The id of the event's run, as JSON.</param>
    public static AnalyticsEvent BlastMiniGameBuyLifeTicket(int level, int stage, ItemId id, int amount, string details) =>
        BuyLifeTicket(DetailType.BlastMiniGameBuyLifeTicket, level, stage, id, amount, details);

    /// <summary>Creates the analytics event for the player's decision after a crash: to give up, or to continue the race for free or for diamonds.</summary>
    /// <param name="level">The number of tracks that the player has completed, including skipped ones.</param>
    /// <param name="stage">The number of awards that the player has reached in the event.</param>
    /// <param name="id">The id of the event.</param>
    /// <param name="amount">How many times the player has already continued this race.</param>
    /// <param name="screen">The player's place on the leaderboard, such as "NoFirstPlace". Players count as first until they have seen who is ahead.</param>
    /// <param name="result">The player's answer.</param>
    /// <param name="motivation">1 if the player knew what giving up would cost, otherwise 0.</param>
    /// <param name="details">The id of the event's run, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameWindowExtraLife(
        int level, int stage, ItemId id, int amount, string screen, string result, int motivation, string details) =>
        Create(DetailType.PlaneMiniGameWindowExtraLife)
            .AddEventProgress(level, stage)
            .AddData("item_id", id)
            .AddData("action_id", screen)
            .AddAnswer(result, motivation)
            .AddData("amount", amount)
            .AddData("details", details);

    /// <summary>Creates the analytics event for the player's answer when the sorting puzzle offers more moves, because none are left.</summary>
    /// <remarks>The values have the same names as in <see cref="PlaneMiniGameWindowExtraLife"/>, but another order. The order of each event is fixed.</remarks>
    /// <param name="level">The number of levels that the player has played.</param>
    /// <param name="stage">The number of awards that the player has reached in the event.</param>
    /// <param name="id">The id of the current level.</param>
    /// <param name="amount">How many times the player has continued this round for free or for diamonds, including this time.</param>
    /// <param name="screen">The warning that the player has seen: "StreakMotivation", "ScoreMotivation" or, without one, "NoMotivation".</param>
    /// <param name="result">The player's answer.</param>
    /// <param name="motivation">1 if the player knew what giving up would cost, otherwise 0.</param>
    /// <param name="details">The id of the event's run, as JSON.</param>
    public static AnalyticsEvent BlastMiniGameWindowExtraLife(
        int level, int stage, ItemId id, int amount, string screen, string result, int motivation, string details) =>
        Create(DetailType.BlastMiniGameWindowExtraLife)
            .AddEventProgress(level, stage)
            .AddData("amount", amount)
            .AddData("action_id", screen)
            .AddData("item_id", id)
            .AddAnswer(result, motivation)
            .AddData("details", details);

    static AnalyticsEvent BuyLifeTicket(DetailType detail, int level, int stage, ItemId id, int amount, string details) =>
        Create(detail).AddEventProgress(level, stage).AddData("item_id", id).AddData("amount", amount).AddData("details", details);

    AnalyticsEvent AddEventProgress(int level, int stage) => AddData("source_extra", level).AddData("step", stage);

    AnalyticsEvent AddAnswer(string result, int motivation) => AddData("result", result).AddData("step_id", motivation);
}
