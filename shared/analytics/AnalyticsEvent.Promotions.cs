namespace Corvane;

// Analytics events about offers and timed events.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent StartPromo(PromoData promo, PromoTriggers triggers) => Create(DetailType.StartPromo)
        .AddData("id", (object)(int)promo.itemId)
        .AddData("result", promo.DryRun ? "hidden" : "normal")
        .AddData("packageid", (promo as IPurchasable)?.platformPurchaseId)
        .AddData("offer_type", promo.otherSettings.promoType)
        .AddTriggers(triggers)
        .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>Creates the analytics event to send when the player sees an offer.</summary>
    /// <param name="type">The kind of offer.</param>
    /// <param name="autoshow">Whether the offer opened automatically.</param>
    /// <param name="package">The id of the offered product in the platform's store.</param>
    /// <param name="currency">The currency of the price, or null if the store hasn't returned the price yet.</param>
    /// <param name="price">The price in <paramref name="currency"/>.</param>
    /// <param name="triggers">The occasions that started the offer.</param>
    public static AnalyticsEvent ShowOffer(AnalyticsPromoType type, bool autoshow, string package, string? currency, float price, PromoTriggers triggers) =>
        Create(DetailType.ShowOffer)
            .AddData("offer_type", type)
            .AddData("source", autoshow ? "auto" : "click")
            .AddData("packageid", package)
            .AddData("payment_currency", currency)
            .AddData("payment_amount_original", price)
            .AddTriggers(triggers)
            .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>Creates the analytics event to send when the page for diamonds or coins contains an offer that the player hasn't seen yet.</summary>
    public static AnalyticsEvent NewSpecialPackage(AnalyticsPromoType type, string package, string? currency, float price, BankType bank) =>
        Create(DetailType.NewSpecialPackage, GetLocation(bank))
            .AddData("offer_type", type)
            .AddData("packageid", package)
            .AddData("payment_currency", currency)
            .AddData("payment_amount_original", price)
            .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>Creates the analytics event to send when the player has seen an advertisement for another game.</summary>
    /// <param name="trigger">The occasion on which the advertisement was shown.</param>
    /// <param name="isContinued">Whether the player clicked to see more of the other game.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent ExpeditionPromoFarrowind(string trigger, bool isContinued, string details) => Create(DetailType.ExpeditionPromoWindowQX)
        .AddData("source", trigger)
        .AddData("result", isContinued ? "Continue" : "Skip")
        .AddData("details", details);

    /// <summary>Creates the analytics event for the start of a timed event.</summary>
    /// <param name="season">The id of the event run.</param>
    /// <param name="id">The id of the event.</param>
    /// <param name="type">The kind of event.</param>
    /// <param name="number">The number of the run in the event's schedule, or -1 if the run isn't scheduled.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent MiniGameStart(string? season, ItemId id, MiniGameType type, int number, string? details) =>
        MiniGame(DetailType.MiniGameStart, season, id, type).AddData("source_extra", number).AddData("details", details);

    public static AnalyticsEvent MiniGameFinish(string? season, ItemId id, MiniGameType type, string? details) =>
        MiniGame(DetailType.MiniGameFinish, season, id, type).AddData("details", details);

    static AnalyticsEvent MiniGame(DetailType detail, string? season, ItemId id, MiniGameType type) =>
        Create(detail).AddData("item_id", id).AddData("source", type).AddData("source_id", season);

    /// <summary>Creates the analytics event for the start of a day of the town week.</summary>
    /// <param name="day">The day's newspaper article.</param>
    /// <param name="index">The index of the day.</param>
    /// <param name="left">The time until the day ends.</param>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent CoreEventDayStart(CoreEventDayData day, int index, Duration left, int goldPoints, string details) =>
        CoreEventDay(DetailType.CoreEventDayStart, day, index, left, goldPoints).AddData("details", details);

    /// <inheritdoc cref="CoreEventDayStart"/>
    /// <summary>Creates the analytics event for the end of a day of the town week.</summary>
    /// <param name="article">The player's progress on this day.</param>
    public static AnalyticsEvent CoreEventDayFinish(CoreEventDayData day, int index, int goldPoints, ArticleProgress article, string details) =>
        CoreEventDay(DetailType.CoreEventDayFinish, day, index, null, goldPoints)
            .AddData("score_2", article.awardIndex)
            .AddData("score_3", article.points)
            .AddData("level", article.startLevel)
            .AddData("details", details);

    /// <summary>Creates the analytics event for an action that has brought points in the town week.</summary>
    /// <param name="source">The action, and the points that it has brought.</param>
    /// <param name="article">The player's progress on this day, including these points.</param>
    /// <param name="day">The id of the day's record.</param>
    /// <param name="index">The index of the day.</param>
    /// <param name="amount">The points from all rules that applied to the action.</param>
    /// <param name="details">Further details, as JSON.</param>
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
