namespace Corvane;

// Lives in events with a game: bought before a round, or offered when one is lost.
public sealed partial class AnalyticsEvent
{
    /// <param name="level">Races won.</param>
    /// <param name="stage">Awards reached.</param>
    /// <param name="id">The event.</param>
    /// <param name="amount">Lives that were bought.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameBuyLifeTicket(int level, int stage, ItemId id, int amount, string details) =>
        BuyLifeTicket(DetailType.PlaneMiniGameBuyLifeTicket, level, stage, id, amount, details);

    /// <inheritdoc cref="PlaneMiniGameBuyLifeTicket"/>
    /// <param name="level">Levels that were played.</param>
    /// <param name="id">The level to come, or the dig.</param>
    public static AnalyticsEvent BlastMiniGameBuyLifeTicket(int level, int stage, ItemId id, int amount, string details) =>
        BuyLifeTicket(DetailType.BlastMiniGameBuyLifeTicket, level, stage, id, amount, details);

    /// <summary>What the player has answered after a crash.</summary>
    /// <param name="level">Races won.</param>
    /// <param name="stage">Awards reached.</param>
    /// <param name="id">The event.</param>
    /// <param name="amount">How often this round went on before.</param>
    /// <param name="screen">What the player could lose.</param>
    /// <param name="result">The answer.</param>
    /// <param name="motivation">1 when the player had been told what they would lose.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameWindowExtraLife(int level, int stage, ItemId id, int amount, string screen, string result, int motivation, string details) =>
        Create(DetailType.PlaneMiniGameWindowExtraLife)
            .AddData("source_extra", level)
            .AddData("step", stage)
            .AddData("item_id", id)
            .AddData("action_id", screen)
            .AddAnswer(result, motivation)
            .AddData("amount", amount)
            .AddData("details", details);

    /// <summary>What the player has answered when no moves were left.</summary>
    /// <inheritdoc cref="PlaneMiniGameWindowExtraLife"/>
    /// <param name="level">Levels that were played.</param>
    /// <param name="id">The level.</param>
    public static AnalyticsEvent BlastMiniGameWindowExtraLife(int level, int stage, ItemId id, int amount, string screen, string result, int motivation, string details) =>
        Create(DetailType.BlastMiniGameWindowExtraLife)
            .AddData("source_extra", level)
            .AddData("step", stage)
            .AddData("amount", amount)
            .AddData("action_id", screen)
            .AddData("item_id", id)
            .AddAnswer(result, motivation)
            .AddData("details", details);

    static AnalyticsEvent BuyLifeTicket(DetailType detail, int level, int stage, ItemId id, int amount, string details) =>
        Create(detail).AddData("source_extra", level).AddData("step", stage).AddData("item_id", id).AddData("amount", amount).AddData("details", details);

    AnalyticsEvent AddAnswer(string result, int motivation) => AddData("result", result).AddData("step_id", motivation);
}
