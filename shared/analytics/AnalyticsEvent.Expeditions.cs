namespace Corvane;

// Analytics events about expeditions. The durations of quests and nodes are in whole minutes.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player has started a quest of an expedition.</summary>
    /// <param name="quest">The quest.</param>
    /// <param name="number">The number of the quest in this run of the expedition, starting with 1.</param>
    /// <param name="energy">The expedition energy that the player has.</param>
    /// <param name="details">Details about the timed event that the expedition belongs to, as JSON.</param>
    public static AnalyticsEvent ExpeditionQuestStart(ENodeQuest quest, int number, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestStart, quest, number, null, energy, details);

    /// <summary>Creates the analytics event to send when the player has completed a quest of an expedition.</summary>
    /// <inheritdoc cref="ExpeditionQuestStart"/>
    /// <param name="number">The number of quests that the player has completed in this run of the expedition, including this one.</param>
    /// <param name="duration">The time since the start of the quest.</param>
    public static AnalyticsEvent ExpeditionQuestComplete(ENodeQuest quest, int number, Duration duration, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestComplete, quest, number, duration, energy, details);

    /// <summary>Creates the analytics event to send when an expedition's node becomes available. Quests have an event of their own.</summary>
    /// <param name="node">The node, which must not be a quest.</param>
    /// <param name="parent">The quest that contains the node, or null.</param>
    /// <param name="energy">The expedition energy that the player has.</param>
    /// <param name="details">Details about the timed event that the expedition belongs to, as JSON.</param>
    public static AnalyticsEvent ExpeditionNodeStart(ExpeditionNode node, ENodeQuest? parent, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeStart, node, parent, null, energy, details);

    /// <summary>Creates the analytics event for the completion of an expedition's node. Quests have an event of their own.</summary>
    /// <inheritdoc cref="ExpeditionNodeStart"/>
    /// <param name="duration">The time since the start of the node.</param>
    public static AnalyticsEvent ExpeditionNodeComplete(ExpeditionNode node, ENodeQuest? parent, Duration duration, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeComplete, node, parent, duration, energy, details);

    /// <summary>Creates the analytics event to send when the player receives points in a timed event that takes place on an expedition.</summary>
    /// <param name="expedition">The id of the expedition.</param>
    /// <param name="score">The points that the player received.</param>
    /// <param name="after">The player's total score afterwards.</param>
    /// <param name="isNode">Whether the points are for a completed node instead of a cleared obstacle.</param>
    /// <param name="source">The name of the node or obstacle.</param>
    /// <param name="sourceId">The number of the node, or the id of the obstacle.</param>
    /// <param name="details">Details about the timed event, as JSON.</param>
    public static AnalyticsEvent ExpeditionStagePointReward(
        ItemId expedition, int score, int after, bool isNode, string source, int sourceId, string details) =>
        Create(DetailType.ExpeditionStagePointReward)
            .AddData("amount", score)
            .AddData("amount_after", after)
            .AddData("item_id", expedition)
            .AddData("source", isNode ? "node" : "obstacle")
            .AddData("step", source)
            .AddData("step_id", sourceId)
            .AddData("details", details);

    public static AnalyticsEvent ExpeditionCraftStart(ENodeNeedResources node, string? details) =>
        ExpeditionCraft(DetailType.ExpeditionCraftStart, node, null, details);

    /// <summary>Creates the analytics event for collecting the products of finished crafting or building steps on an expedition.</summary>
    /// <param name="count">The number of finished steps.</param>
    public static AnalyticsEvent ExpeditionCraftComplete(ENodeNeedResources node, int count, string? details) =>
        ExpeditionCraft(DetailType.ExpeditionCraftComplete, node, count, details);

    /// <summary>Creates the analytics event to send when the client starts to load the map of an expedition, and when the map is loaded.</summary>
    /// <param name="isLoaded">Whether the map is loaded. False when loading starts.</param>
    /// <param name="duration">The time that it took to load the map.</param>
    /// <param name="details">Details about the timed event that the expedition belongs to, as JSON.</param>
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

    static AnalyticsEvent ExpeditionGoal(DetailType detail, ExpeditionNode node, ENodeQuest? parent, Duration? duration, int energy, string? details) =>
        Create(detail)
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
