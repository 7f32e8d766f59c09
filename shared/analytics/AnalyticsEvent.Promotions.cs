namespace Corvane;

// Offers and events.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent StartPromo(PromoData promo, PromoTriggers triggers)
    {
        var priority = triggers.GetPriority();
        return Create(DetailType.StartPromo)
            .AddData("id", (object)(int)promo.itemId)
            .AddData("result", promo.DryRun ? "hidden" : "normal")
            .AddData("packageid", (promo as IPurchasable)?.platformPurchaseId)
            .AddData("offer_type", promo.otherSettings.promoType)
            .AddData("source_extra", (object)(int)triggers)
            .AddData("step", priority == 0 ? "None" : priority.ToString())
            .AddData("items", triggers.GetTriggersName())
            .AddData("details", AnalyticsPlayerDetails.ToJsonString());
    }

    /// <param name="season">Names the run.</param>
    /// <param name="id">The event.</param>
    /// <param name="type">Its kind.</param>
    /// <param name="number">Counts the runs of the schedule; -1 for a run outside of it.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent MiniGameStart(string? season, ItemId id, MiniGameType type, int number, string? details) =>
        MiniGame(DetailType.MiniGameStart, season, id, type).AddData("source_extra", number).AddData("details", details);

    public static AnalyticsEvent MiniGameFinish(string? season, ItemId id, MiniGameType type, string? details) =>
        MiniGame(DetailType.MiniGameFinish, season, id, type).AddData("details", details);

    static AnalyticsEvent MiniGame(DetailType detail, string? season, ItemId id, MiniGameType type) =>
        Create(detail).AddData("item_id", id).AddData("source", type).AddData("source_id", season);

    public static AnalyticsEvent CoreEventDayStart(CoreEventDayData day, int index, Duration left, int goldPoints, string details) =>
        CoreEventDay(DetailType.CoreEventDayStart, day, index, goldPoints).AddData("duration", left).AddData("details", details);

    public static AnalyticsEvent CoreEventDayFinish(CoreEventDayData day, int index, int goldPoints, ArticleProgress article, string details) =>
        CoreEventDay(DetailType.CoreEventDayFinish, day, index, goldPoints)
            .AddData("score_2", article.awardIndex)
            .AddData("score_3", article.points)
            .AddData("level", article.startLevel)
            .AddData("details", details);

    public static AnalyticsEvent CoreEventGetPoint(
        CoreEventBehaviour.EventSourceData source, ArticleProgress article, ItemId day, int index, int amount, string details) =>
        Create(DetailType.CoreEventGetPoint)
            .AddData("source", source.source)
            .AddData("source_id", day)
            .AddData("source_extra", index + 1)
            .AddData("step", article.awardIndex + 1)
            .AddData("item_id", source.itemId)
            .AddData("score_1", source.stackCount)
            .AddData("amount", amount)
            .AddData("amount_after", article.points)
            .AddData("details", details);

    static AnalyticsEvent CoreEventDay(DetailType detail, CoreEventDayData day, int index, int goldPoints) => Create(detail)
        .AddData("source", day.name)
        .AddData("source_id", day.itemId)
        .AddData("source_extra", index + 1)
        .AddData("score_1", goldPoints);
}
