using System.Globalization;

namespace Corvane;

// Tales.
public sealed partial class AnalyticsEvent
{
    /// <param name="tale">Whose scene it is.</param>
    /// <param name="cutscene">What the scene belongs to.</param>
    /// <param name="action">None for a scene of the tale itself.</param>
    public static AnalyticsEvent TaleStartCutscene(TaleData tale, Enum cutscene, TaleActionData? action) => Create(DetailType.TaleStartCutscene).AddCutscene(tale, cutscene, action);

    /// <inheritdoc cref="TaleStartCutscene"/>
    /// <param name="step">So often the player has gone on before.</param>
    public static AnalyticsEvent TaleContinueCutscene(TaleData tale, int step, Enum cutscene, TaleActionData? action) =>
        Create(DetailType.TaleContinueCutscene).AddCutscene(tale, cutscene, action).AddData("step", step.ToString(CultureInfo.InvariantCulture));

    /// <param name="tale">Whose reward the player looks at.</param>
    /// <param name="reward">Its place.</param>
    public static AnalyticsEvent TaleTooltipOpen(TaleData tale, int reward) => Create(DetailType.TaleTooltipOpen).AddData("id", (int)tale.itemId).AddData("step_id", reward);

    public static AnalyticsEvent TaleQuestComplete(TaleActionData action) => Create(DetailType.TaleQuestComplete).AddAction(action);

    public static AnalyticsEvent TaleChapterComplete(TaleData tale) => Create(DetailType.TaleChapterComplete).AddData("id", (int)tale.itemId);

    public static AnalyticsEvent TaleTimedOrderNew(TaleActionProgress record) =>
        Create(DetailType.TaleTimedOrderNew).AddTimedOrder(record).AddData("items", record.Cost, AnalyticsItemStack.Type.Amount);

    public static AnalyticsEvent TaleTimedOrderComplete(TaleActionProgress record) => Create(DetailType.TaleTimedOrderComplete).AddTimedOrder(record);

    AnalyticsEvent AddAction(TaleActionData action) => AddData("id", (int)action.ItemId).AddData("action_id", action.fileId);

    AnalyticsEvent AddCutscene(TaleData tale, Enum cutscene, TaleActionData? action) =>
        AddData("id", (int)tale.itemId).AddData("action_id", (int?)action?.fileId).AddData("details", $$"""{"CutsceneType":{{cutscene}}}""");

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
