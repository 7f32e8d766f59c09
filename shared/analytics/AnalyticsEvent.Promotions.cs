namespace Corvane;

// Offers and events.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent StartPromo(PromoData promo, PromoTriggers triggers) => Create(DetailType.StartPromo)
        .AddData("id", (object)(int)promo.itemId)
        .AddData("result", promo.DryRun ? "hidden" : "normal")
        .AddData("packageid", (promo as IPurchasable)?.platformPurchaseId)
        .AddData("offer_type", promo.otherSettings.promoType)
        .AddTriggers(triggers)
        .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>The player sees an offer.</summary>
    /// <param name="type">Its kind.</param>
    /// <param name="autoshow">It has opened by itself.</param>
    /// <param name="package">The store's name of what it sells.</param>
    /// <param name="currency">None while the store doesn't know it.</param>
    /// <param name="price">In that currency.</param>
    /// <param name="triggers">What the offer began with.</param>
    public static AnalyticsEvent ShowOffer(AnalyticsPromoType type, bool autoshow, string package, string? currency, float price, PromoTriggers triggers) =>
        Create(DetailType.ShowOffer)
            .AddData("offer_type", type)
            .AddData("source", autoshow ? "auto" : "click")
            .AddData("packageid", package)
            .AddData("payment_currency", currency)
            .AddData("payment_amount_original", price)
            .AddTriggers(triggers)
            .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>A bank has an offer that the player hasn't seen.</summary>
    public static AnalyticsEvent NewSpecialPackage(AnalyticsPromoType type, string package, string? currency, float price, BankType bank) =>
        Create(DetailType.NewSpecialPackage, GetLocation(bank))
            .AddData("offer_type", type)
            .AddData("packageid", package)
            .AddData("payment_currency", currency)
            .AddData("payment_amount_original", price)
            .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>The player was told about another game.</summary>
    /// <param name="trigger">Why.</param>
    /// <param name="isContinued">They went to have a look.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent ExpeditionPromoFarrowind(string trigger, bool isContinued, string details) => Create(DetailType.ExpeditionPromoWindowQX)
        .AddData("source", trigger)
        .AddData("result", isContinued ? "Continue" : "Skip")
        .AddData("details", details);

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
        CoreEventDay(DetailType.CoreEventDayStart, day, index, left, goldPoints).AddData("details", details);

    public static AnalyticsEvent CoreEventDayFinish(CoreEventDayData day, int index, int goldPoints, ArticleProgress article, string details) =>
        CoreEventDay(DetailType.CoreEventDayFinish, day, index, null, goldPoints)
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

    AnalyticsEvent AddTriggers(PromoTriggers triggers)
    {
        var priority = triggers.GetPriority();
        return AddData("source_extra", (object)(int)triggers)
            .AddData("step", priority == 0 ? "None" : priority.ToString())
            .AddData("items", triggers.GetTriggersName());
    }

    static AnalyticsEvent CoreEventDay(DetailType detail, CoreEventDayData day, int index, Duration? left, int goldPoints) => Create(detail)
        .AddData("source", day.name)
        .AddData("source_id", day.itemId)
        .AddData("source_extra", index + 1)
        .AddData("duration", left?.value)
        .AddData("score_1", goldPoints);
}
