namespace Corvane;

// Expeditions. Durations are told in whole minutes.
public sealed partial class AnalyticsEvent
{
    /// <param name="quest">Of the expedition.</param>
    /// <param name="number">Counts the quests that were started.</param>
    /// <param name="energy">What the player has.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionQuestStart(ENodeQuest quest, int number, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestStart, quest, number, null, energy, details);

    /// <inheritdoc cref="ExpeditionQuestStart"/>
    /// <param name="duration">Since it was started.</param>
    public static AnalyticsEvent ExpeditionQuestComplete(ENodeQuest quest, int number, Duration duration, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestComplete, quest, number, duration, energy, details);

    /// <param name="node">Any but a quest.</param>
    /// <param name="parent">The quest that it is a part of.</param>
    /// <param name="energy">What the player has.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionNodeStart(ExpeditionNode node, ENodeQuest? parent, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeStart, node, parent, null, energy, details);

    /// <inheritdoc cref="ExpeditionNodeStart"/>
    /// <param name="duration">Since it was started.</param>
    public static AnalyticsEvent ExpeditionNodeComplete(ExpeditionNode node, ENodeQuest? parent, Duration duration, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeComplete, node, parent, duration, energy, details);

    /// <param name="expedition">Of the event.</param>
    /// <param name="score">What was won.</param>
    /// <param name="after">The score now.</param>
    /// <param name="isNode">Won with a goal, not with an obstacle.</param>
    /// <param name="source">Its name.</param>
    /// <param name="sourceId">Its number.</param>
    /// <param name="details">The event, as JSON.</param>
    public static AnalyticsEvent ExpeditionStagePointReward(ItemId expedition, int score, int after, bool isNode, string source, int sourceId, string details) =>
        Create(DetailType.ExpeditionStagePointReward)
            .AddData("amount", score)
            .AddData("amount_after", after)
            .AddData("item_id", expedition)
            .AddData("source", isNode ? "node" : "obstacle")
            .AddData("step", source)
            .AddData("step_id", sourceId)
            .AddData("details", details);

    public static AnalyticsEvent ExpeditionCraftStart(ENodeNeedResources node, string? details) => ExpeditionCraft(DetailType.ExpeditionCraftStart, node, null, details);

    /// <inheritdoc cref="ExpeditionCraftStart"/>
    /// <param name="count">So many were finished.</param>
    public static AnalyticsEvent ExpeditionCraftComplete(ENodeNeedResources node, int count, string? details) =>
        ExpeditionCraft(DetailType.ExpeditionCraftComplete, node, count, details);

    /// <param name="isLoaded">The player is there. Otherwise they set out.</param>
    /// <param name="duration">How long it took.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionMapLoading(bool isLoaded, Duration duration, string? details) =>
        Create(DetailType.ExpeditionMapLoading).AddData("details", details).AddData("source_extra", isLoaded ? 1 : 0).AddData("duration", duration);

    static AnalyticsEvent ExpeditionQuest(DetailType detail, ENodeQuest quest, int number, Duration? duration, int energy, string? details) => Create(detail)
        .AddData("details", details)
        .AddData("item_id", quest.ItemId)
        .AddData("step_id", quest.fileId)
        .AddData("source_extra", number)
        .AddData("duration", duration?.value / GameTime.MINUTE)
        .AddData("score_1", energy)
        .AddData("step", quest.AnalyticsCaption);

    static AnalyticsEvent ExpeditionGoal(DetailType detail, ExpeditionNode node, ENodeQuest? parent, Duration? duration, int energy, string? details) => Create(detail)
        .AddData("details", details)
        .AddData("source_id", parent is null ? -1 : (int)parent.fileId)
        .AddData("step_id", node.fileId)
        .AddData("duration", duration?.value / GameTime.MINUTE)
        .AddData("score_1", energy)
        .AddData("step", node.AnalyticsCaption)
        .AddData("item_id", node.ItemId);

    static AnalyticsEvent ExpeditionCraft(DetailType detail, ENodeNeedResources node, int? count, string? details) => Create(detail)
        .AddData("item_id", node.ItemId)
        .AddData("details", details)
        .AddData("step", node.AnalyticsCaption)
        .AddData("step_id", node.fileId)
        .AddData("amount", count);
}
