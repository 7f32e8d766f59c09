using System.Globalization;

namespace Corvane;

// Analytics events about tales.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when a cutscene of a tale starts.</summary>
    /// <param name="tale">The tale that contains the cutscene.</param>
    /// <param name="cutscene">The occasion of the cutscene, such as the start of the tale.</param>
    /// <param name="action">The action that the cutscene belongs to, or null if it belongs to the whole tale.</param>
    public static AnalyticsEvent TaleStartCutscene(TaleData tale, Enum cutscene, TaleActionData? action) =>
        TaleCutscene(DetailType.TaleStartCutscene, tale, null, cutscene, action);

    /// <summary>Creates the analytics event to send when the player clicks to continue a cutscene of a tale.</summary>
    /// <inheritdoc cref="TaleStartCutscene"/>
    /// <param name="step">How many times the player has already clicked to continue.</param>
    public static AnalyticsEvent TaleContinueCutscene(TaleData tale, int step, Enum cutscene, TaleActionData? action) =>
        TaleCutscene(DetailType.TaleContinueCutscene, tale, step, cutscene, action);

    /// <summary>Creates the analytics event to send when the player looks at a reward of a tale.</summary>
    /// <param name="tale">The tale that gives the reward.</param>
    /// <param name="reward">The index of the reward.</param>
    public static AnalyticsEvent TaleTooltipOpen(TaleData tale, int reward) =>
        Create(DetailType.TaleTooltipOpen).AddData("id", (int)tale.itemId).AddData("step_id", reward);

    public static AnalyticsEvent TaleQuestComplete(TaleActionData action) =>
        Create(DetailType.TaleQuestComplete).AddData("id", (int)action.ItemId).AddData("action_id", action.fileId);

    public static AnalyticsEvent TaleChapterComplete(TaleData tale) => Create(DetailType.TaleChapterComplete).AddData("id", (int)tale.itemId);

    public static AnalyticsEvent TaleTimedOrderNew(TaleActionProgress record) => TaleTimedOrder(DetailType.TaleTimedOrderNew, record, record.Cost);

    public static AnalyticsEvent TaleTimedOrderComplete(TaleActionProgress record) => TaleTimedOrder(DetailType.TaleTimedOrderComplete, record, null);

    /// <remarks>The value of "details" isn't valid JSON, because the text in it has no quotes. Existing analytics reports depend on this.</remarks>
    static AnalyticsEvent TaleCutscene(DetailType detail, TaleData tale, int? step, Enum cutscene, TaleActionData? action) => Create(detail)
        .AddData("id", (int)tale.itemId)
        .AddData("step", step?.ToString(CultureInfo.InvariantCulture))
        .AddData("details", $$"""{"CutsceneType":{{cutscene}}}""")
        .AddData("action_id", (int?)action?.fileId);

    /// <inheritdoc cref="TaleCutscene"/>
    static AnalyticsEvent TaleTimedOrder(DetailType detail, TaleActionProgress record, IEnumerable<ItemStack>? cost) => Create(detail)
        .AddData("id", (int)record.actionData.ItemId)
        .AddData("items", cost, AnalyticsItemStack.Type.Amount)
        .AddData("duration", record.finishTime.TimeLeft)
        .AddData("action_id", record.actionData.fileId)
        .AddData("details", $$"""{"OrderType":{{GetOrderType(record.actionData)}}}""");

    static string GetOrderType(TaleActionData action) => action switch
    {
        DefaultTaleActionData => "default_action",
        LastChanceTaleActionData => "last_chance",
        TimepressTaleActionData => "extra_action",
        _ => "unknown",
    };
}
