namespace Corvane;

// Expeditions. Durations are told in whole minutes.
public sealed partial class AnalyticsEvent
{
    /// <param name="quest">Of the expedition.</param>
    /// <param name="number">Counts the quests that were started.</param>
    /// <param name="energy">What the player has.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionQuestStart(ENodeQuest quest, int number, int energy, string? details) =>
        Create(DetailType.ExpeditionQuestStart).AddNode(quest, details).AddData("source_extra", number).AddData("score_1", energy);

    /// <inheritdoc cref="ExpeditionQuestStart"/>
    /// <param name="duration">Since it was started.</param>
    public static AnalyticsEvent ExpeditionQuestComplete(ENodeQuest quest, int number, Duration duration, int energy, string? details) =>
        Create(DetailType.ExpeditionQuestComplete).AddNode(quest, details).AddData("source_extra", number)
            .AddData("duration", duration.value / GameTime.MINUTE).AddData("score_1", energy);

    /// <param name="node">Any but a quest.</param>
    /// <param name="parent">The quest that it is a part of.</param>
    /// <param name="energy">What the player has.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionNodeStart(ExpeditionNode node, ENodeQuest? parent, int energy, string? details) =>
        Create(DetailType.ExpeditionNodeStart).AddNode(node, details).AddParent(parent).AddData("score_1", energy);

    /// <inheritdoc cref="ExpeditionNodeStart"/>
    /// <param name="duration">Since it was started.</param>
    public static AnalyticsEvent ExpeditionNodeComplete(ExpeditionNode node, ENodeQuest? parent, Duration duration, int energy, string? details) =>
        Create(DetailType.ExpeditionNodeComplete).AddNode(node, details).AddParent(parent)
            .AddData("duration", duration.value / GameTime.MINUTE).AddData("score_1", energy);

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

    public static AnalyticsEvent ExpeditionCraftStart(ENodeNeedResources node, string? details) => Create(DetailType.ExpeditionCraftStart).AddNode(node, details);

    /// <inheritdoc cref="ExpeditionCraftStart"/>
    /// <param name="count">So many were finished.</param>
    public static AnalyticsEvent ExpeditionCraftComplete(ENodeNeedResources node, int count, string? details) =>
        Create(DetailType.ExpeditionCraftComplete).AddNode(node, details).AddData("amount", count);

    /// <param name="isLoaded">The player is there. Otherwise they set out.</param>
    /// <param name="duration">How long it took.</param>
    /// <param name="details">The expedition's event, as JSON.</param>
    public static AnalyticsEvent ExpeditionMapLoading(bool isLoaded, Duration duration, string? details) =>
        Create(DetailType.ExpeditionMapLoading).AddData("details", details).AddData("source_extra", isLoaded).AddData("duration", duration);

    AnalyticsEvent AddNode(ExpeditionNode node, string? details) => AddData("item_id", node.ItemId)
        .AddData("step_id", node.fileId)
        .AddData("step", node.AnalyticsCaption)
        .AddData("details", details);

    AnalyticsEvent AddParent(ENodeQuest? parent) => AddData("source_id", parent is null ? -1 : (int)parent.fileId);
}
