using System.Globalization;

namespace Corvane;

// Tales.
public sealed partial class AnalyticsEvent
{
    /// <param name="tale">Whose scene it is.</param>
    /// <param name="cutscene">What the scene belongs to.</param>
    /// <param name="action">None for a scene of the tale itself.</param>
    public static AnalyticsEvent TaleStartCutscene(TaleData tale, Enum cutscene, TaleActionData? action) => TaleCutscene(DetailType.TaleStartCutscene, tale, null, cutscene, action);

    /// <inheritdoc cref="TaleStartCutscene"/>
    /// <param name="step">So often the player has gone on before.</param>
    public static AnalyticsEvent TaleContinueCutscene(TaleData tale, int step, Enum cutscene, TaleActionData? action) =>
        TaleCutscene(DetailType.TaleContinueCutscene, tale, step, cutscene, action);

    /// <param name="tale">Whose reward the player looks at.</param>
    /// <param name="reward">Its place.</param>
    public static AnalyticsEvent TaleTooltipOpen(TaleData tale, int reward) => Create(DetailType.TaleTooltipOpen).AddData("id", (int)tale.itemId).AddData("step_id", reward);

    public static AnalyticsEvent TaleQuestComplete(TaleActionData action) => Create(DetailType.TaleQuestComplete).AddData("id", (int)action.ItemId).AddData("action_id", action.fileId);

    public static AnalyticsEvent TaleChapterComplete(TaleData tale) => Create(DetailType.TaleChapterComplete).AddData("id", (int)tale.itemId);

    public static AnalyticsEvent TaleTimedOrderNew(TaleActionProgress record) => TaleTimedOrder(DetailType.TaleTimedOrderNew, record, record.Cost);

    public static AnalyticsEvent TaleTimedOrderComplete(TaleActionProgress record) => TaleTimedOrder(DetailType.TaleTimedOrderComplete, record, null);

    /// <remarks>The kind stands without quotes: whoever reads the statistics is used to it.</remarks>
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
