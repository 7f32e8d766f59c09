namespace Corvane;

// Analytics events about the season pass.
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

    /// <summary>Creates the analytics event for the player's answer to an offer of diamonds in place of a reward that the player can't use yet.</summary>
    /// <param name="isGolden">Whether the reward belongs to the golden pass.</param>
    /// <param name="stage">The stage that gives the reward.</param>
    /// <param name="taken">Whether the player took the diamonds.</param>
    public static AnalyticsEvent SeasonPassCompensation(bool isGolden, int stage, bool taken) =>
        Create(DetailType.SeasonPassCompensation)
            .AddData("source_id", isGolden ? "golden" : "normal")
            .AddData("source_extra", stage)
            .AddData("result", taken ? "exchange" : "wait");

    /// <summary>Creates the analytics event to send when the player sees the offer for the golden pass.</summary>
    /// <param name="source">The screen from which the player came.</param>
    public static AnalyticsEvent SeasonPassTicketWindowView(string source) => Create(DetailType.SeasonPassTicketWindowView).AddData("source", source);

    /// <summary>Creates the analytics event for buying the golden pass. Usually sent before the payment, which can still be cancelled.</summary>
    /// <param name="source">The screen from which the player came.</param>
    /// <param name="lastCompletedStage">The last stage of the season pass that the player has completed.</param>
    /// <param name="package">The golden pass's id in the platform's store.</param>
    /// <param name="duration">The time since the player started the season.</param>
    public static AnalyticsEvent SeasonPassBuyTicket(string source, int lastCompletedStage, string package, Duration duration) =>
        Create(DetailType.SeasonPassBuyTicket)
            .AddData("source", source)
            .AddData("source_extra", lastCompletedStage)
            .AddData("packageid", package)
            .AddData("duration", duration);

    public static AnalyticsEvent SeasonPassWelcome(SeasonPassData season) => Create(DetailType.SeasonPassWelcomeWindow).AddData("source_id", season.itemId);

    /// <summary>Creates the analytics event to send when the player looks for an item and is taken to the season pass, where it is a reward.</summary>
    public static AnalyticsEvent SeasonPassRedirect(ItemId item) => Create(DetailType.SeasonPassWindowRedirect).AddData("item_id", item);

    static AnalyticsEvent SeasonPassOrder(DetailType detail, QuestBaseData quest, bool daily, float amount, Duration? duration, ItemData? item) =>
        Create(detail)
            .AddData("source_id", quest.itemId)
            .AddData("source_extra", daily ? 0 : 1)
            .AddData("amount", amount)
            .AddData("duration", duration?.value)
            .AddData("item_id", item?.itemId.ToKeyString());
}
