namespace Corvane;

// Seasons.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent SeasonPassStart(SeasonPassData season) => Create(DetailType.SeasonPassStart).AddData("source_id", season.itemId);

    public static AnalyticsEvent SeasonPassFinal(SeasonPassData season, Duration duration, bool finished) =>
        Create(DetailType.SeasonPassFinal).AddData("source_id", season.itemId).AddData("source_extra", finished ? 1 : 0).AddData("duration", duration);

    public static AnalyticsEvent SeasonPassOrderNew(QuestBaseData quest, bool daily, float amount, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderNew, quest, daily, amount, item);

    public static AnalyticsEvent SeasonPassOrderComplete(QuestBaseData quest, bool daily, float amount, Duration duration, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderComplete, quest, daily, amount, item).AddData("duration", duration);

    public static AnalyticsEvent SeasonPassGetPerk(ItemId perk, int level) =>
        Create(DetailType.SeasonPassGetPerk).AddData("item_id", perk).AddData("source_extra", level);

    /// <summary>Something that the season has to give has led the player there.</summary>
    public static AnalyticsEvent SeasonPassRedirect(ItemId item) => Create(DetailType.SeasonPassWindowRedirect).AddData("item_id", item);

    static AnalyticsEvent SeasonPassOrder(DetailType detail, QuestBaseData quest, bool daily, float amount, ItemData? item)
    {
        var order = Create(detail).AddData("source_id", quest.itemId).AddData("source_extra", daily ? 0 : 1).AddData("amount", amount);
        return item is null ? order : order.AddData("item_id", item.itemId);
    }
}
