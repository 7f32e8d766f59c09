namespace Corvane;

// Seasons.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent SeasonPassStart(SeasonPassData season) => Create(DetailType.SeasonPassStart).AddData("source_id", season.itemId);

    public static AnalyticsEvent SeasonPassFinal(SeasonPassData season, Duration duration, bool finished) =>
        Create(DetailType.SeasonPassFinal).AddData("source_id", season.itemId).AddData("source_extra", finished ? 1 : 0).AddData("duration", duration);

    public static AnalyticsEvent SeasonPassOrderNew(QuestBaseData quest, bool daily, float amount, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderNew, quest, daily, amount, null, item);

    public static AnalyticsEvent SeasonPassOrderComplete(QuestBaseData quest, bool daily, float amount, Duration duration, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderComplete, quest, daily, amount, duration, item);

    public static AnalyticsEvent SeasonPassGetPerk(ItemId perk, int level) =>
        Create(DetailType.SeasonPassGetPerk).AddData("item_id", perk).AddData("source_extra", level);

    /// <summary>The player was offered diamonds for an award that is of no use yet.</summary>
    public static AnalyticsEvent SeasonPassCompensation(bool isGolden, int stage, bool taken) =>
        Create(DetailType.SeasonPassCompensation).AddData("source_id", isGolden ? "golden" : "normal").AddData("source_extra", stage).AddData("result", taken ? "exchange" : "wait");

    /// <summary>The player looks at what the golden side costs.</summary>
    /// <param name="source">The screen that led there.</param>
    public static AnalyticsEvent SeasonPassTicketWindowView(string source) => Create(DetailType.SeasonPassTicketWindowView).AddData("source", source);

    /// <inheritdoc cref="SeasonPassTicketWindowView"/>
    /// <param name="source">Where the player decided to buy it.</param>
    /// <param name="lastCompletedStage">How far they were.</param>
    /// <param name="package">The store's name of it.</param>
    /// <param name="duration">Since their season began.</param>
    public static AnalyticsEvent SeasonPassBuyTicket(string source, int lastCompletedStage, string package, Duration duration) =>
        Create(DetailType.SeasonPassBuyTicket).AddData("source", source).AddData("source_extra", lastCompletedStage).AddData("packageid", package).AddData("duration", duration);

    public static AnalyticsEvent SeasonPassWelcome(SeasonPassData season) => Create(DetailType.SeasonPassWelcomeWindow).AddData("source_id", season.itemId);

    /// <summary>Something that the season has to give has led the player there.</summary>
    public static AnalyticsEvent SeasonPassRedirect(ItemId item) => Create(DetailType.SeasonPassWindowRedirect).AddData("item_id", item);

    static AnalyticsEvent SeasonPassOrder(DetailType detail, QuestBaseData quest, bool daily, float amount, Duration? duration, ItemData? item) => Create(detail)
        .AddData("source_id", quest.itemId)
        .AddData("source_extra", daily ? 0 : 1)
        .AddData("amount", amount)
        .AddData("duration", duration?.value)
        .AddData("item_id", item?.itemId.ToKeyString());
}
