namespace Corvane;

// Tales.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent TaleQuestComplete(TaleActionData action) => Create(DetailType.TaleQuestComplete).AddAction(action);

    public static AnalyticsEvent TaleChapterComplete(TaleData tale) => Create(DetailType.TaleChapterComplete).AddData("id", (int)tale.itemId);

    public static AnalyticsEvent TaleTimedOrderNew(TaleActionProgress record) =>
        Create(DetailType.TaleTimedOrderNew).AddTimedOrder(record).AddData("items", record.Cost, AnalyticsItemStack.Type.Amount);

    public static AnalyticsEvent TaleTimedOrderComplete(TaleActionProgress record) => Create(DetailType.TaleTimedOrderComplete).AddTimedOrder(record);

    AnalyticsEvent AddAction(TaleActionData action) => AddData("id", (int)action.ItemId).AddData("action_id", action.fileId);

    /// <remarks>The kind stands without quotes: whoever reads the statistics is used to it.</remarks>
    AnalyticsEvent AddTimedOrder(TaleActionProgress record) => AddAction(record.actionData)
        .AddData("duration", record.finishTime.TimeLeft)
        .AddData("details", $$"""{"OrderType":{{GetOrderType(record.actionData)}}}""");

    static string GetOrderType(TaleActionData action) => action switch
    {
        DefaultTaleActionData => "default_action",
        LastChanceTaleActionData => "last_chance",
        TimepressTaleActionData => "extra_action",
        _ => "unknown",
    };
}
