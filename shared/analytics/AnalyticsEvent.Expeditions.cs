namespace Corvane;

// Analytics events about expeditions. The goals of an expedition are also called nodes. A quest is a goal that consists of other goals.
//
// Two parameters mean the same in all these events:
// - energy: the expedition energy that the player has at this moment
// - details: the id and the current stage of the timed event to which the expedition belongs, as JSON, or null if there is none
//
// All kinds of events share the same few names for their values. So names such as "score_1" say little, and the order of the values is fixed, too.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player has started a quest.</summary>
    /// <param name="number">The number of the quest in this run of the expedition, starting with 1.</param>
    public static AnalyticsEvent ExpeditionQuestStart(ENodeQuest quest, int number, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestStart, quest, number, duration: null, energy, details);

    /// <summary>Creates the analytics event to send when the player has completed a quest.</summary>
    /// <param name="number">The number of quests that the player has completed in this run of the expedition, including this one.</param>
    /// <param name="duration">The time since the start of the quest.</param>
    public static AnalyticsEvent ExpeditionQuestComplete(ENodeQuest quest, int number, Duration duration, int energy, string? details) =>
        ExpeditionQuest(DetailType.ExpeditionQuestComplete, quest, number, duration, energy, details);

    /// <summary>Creates the analytics event to send when a goal that isn't a quest becomes available.</summary>
    /// <param name="parent">The quest of which the goal is a part, or null.</param>
    public static AnalyticsEvent ExpeditionNodeStart(ExpeditionNode node, ENodeQuest? parent, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeStart, node, parent, duration: null, energy, details);

    /// <summary>Creates the analytics event to send when a goal that isn't a quest is completed.</summary>
    /// <param name="parent">The quest of which the goal is a part, or null.</param>
    /// <param name="duration">The time since the start of the goal.</param>
    public static AnalyticsEvent ExpeditionNodeComplete(ExpeditionNode node, ENodeQuest? parent, Duration duration, int energy, string? details) =>
        ExpeditionGoal(DetailType.ExpeditionNodeComplete, node, parent, duration, energy, details);

    /// <summary>Creates the analytics event to send when the player receives points in a timed event that takes place on an expedition.</summary>
    /// <param name="expedition">The id of the expedition.</param>
    /// <param name="score">The points that the player received.</param>
    /// <param name="after">The player's total score afterwards.</param>
    /// <param name="isNode">Whether the points are for a completed quest instead of a cleared obstacle.</param>
    /// <param name="source">The name of the quest or obstacle.</param>
    /// <param name="sourceId">The <c>fileId</c> of the quest, or the id of the obstacle.</param>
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

    /// <summary>Creates the analytics event to send when the player pays for a step of crafting or building.</summary>
    public static AnalyticsEvent ExpeditionCraftStart(ENodeNeedResources node, string? details) =>
        ExpeditionCraft(DetailType.ExpeditionCraftStart, node, count: null, details);

    /// <summary>Creates the analytics event to send when the player collects what finished steps of crafting or building have produced.</summary>
    /// <param name="count">The number of finished steps.</param>
    public static AnalyticsEvent ExpeditionCraftComplete(ENodeNeedResources node, int count, string? details) =>
        ExpeditionCraft(DetailType.ExpeditionCraftComplete, node, count, details);

    /// <summary>Creates the analytics event to send when the client starts to load the map of an expedition, and when the map is loaded.</summary>
    /// <param name="isLoaded">Whether the map is loaded. False when loading starts.</param>
    /// <param name="duration">The time that it took to load the map. Sent in seconds.</param>
    public static AnalyticsEvent ExpeditionMapLoading(bool isLoaded, Duration duration, string? details) =>
        Create(DetailType.ExpeditionMapLoading).AddData("details", details).AddData("source_extra", isLoaded ? 1 : 0).AddData("duration", duration);

    static AnalyticsEvent ExpeditionQuest(DetailType detail, ENodeQuest quest, int number, Duration? duration, int energy, string? details) =>
        Create(detail)
            .AddData("details", details)
            .AddData("item_id", quest.ItemId)
            .AddData("step_id", quest.fileId)
            .AddData("source_extra", number)
            .AddNodeState(quest, duration, energy);

    static AnalyticsEvent ExpeditionGoal(DetailType detail, ExpeditionNode node, ENodeQuest? parent, Duration? duration, int energy, string? details) =>
        Create(detail)
            .AddData("details", details)
            .AddData("source_id", parent is null ? -1 : (int)parent.fileId)
            .AddData("step_id", node.fileId)
            .AddNodeState(node, duration, energy)
            .AddData("item_id", node.ItemId);

    static AnalyticsEvent ExpeditionCraft(DetailType detail, ENodeNeedResources node, int? count, string? details) => Create(detail)
        .AddData("item_id", node.ItemId)
        .AddData("details", details)
        .AddData("step", node.AnalyticsCaption)
        .AddData("step_id", node.fileId)
        .AddData("amount", count);

    /// <summary>Adds the name of a quest or another goal, the player's energy and, if the goal is completed, its duration in whole minutes.</summary>
    AnalyticsEvent AddNodeState(ExpeditionNode node, Duration? duration, int energy) =>
        AddData("duration", duration?.value / GameTime.MINUTE).AddData("score_1", energy).AddData("step", node.AnalyticsCaption);
}
