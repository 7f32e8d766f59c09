namespace Corvane;

// Analytics events about the season pass. In a season, players complete quests to reach stages, which give awards. The golden pass gives more awards.
//
// All kinds of events share the same few names for their values. So "source_extra" can be a stage, the level of a perk, or a flag (0 or 1). The parameters
// tell what each event contains.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player starts a season.</summary>
    public static AnalyticsEvent SeasonPassStart(SeasonPassData season) => Create(DetailType.SeasonPassStart).AddData("source_id", season.itemId);

    /// <summary>Creates the analytics event for the end of a season. Sent when its time is up, and again when it is closed.</summary>
    /// <param name="duration">The time since the player started the season.</param>
    /// <param name="finished">False when the time is up, true when the season is closed. The player has all awards by then.</param>
    public static AnalyticsEvent SeasonPassFinal(SeasonPassData season, Duration duration, bool finished) => Create(DetailType.SeasonPassFinal)
        .AddData("source_id", season.itemId)
        .AddData("source_extra", finished ? 1 : 0)
        .AddData("duration", duration);

    /// <summary>Creates the analytics event to send for each task of a quest when the quest starts.</summary>
    /// <param name="daily">Whether this is a daily quest instead of a long-term one.</param>
    /// <param name="amount">The sum of the targets of all tasks.</param>
    /// <param name="item">The first item that the task asks for, or null.</param>
    public static AnalyticsEvent SeasonPassOrderNew(QuestBaseData quest, bool daily, float amount, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderNew, quest, daily, amount, duration: null, item);

    /// <summary>Creates the analytics event to send for each task of a quest when the quest is completed.</summary>
    /// <remarks>The other parameters are the same as for <see cref="SeasonPassOrderNew"/>.</remarks>
    /// <param name="duration">The time since the start of the quest.</param>
    public static AnalyticsEvent SeasonPassOrderComplete(QuestBaseData quest, bool daily, float amount, Duration duration, ItemData? item) =>
        SeasonPassOrder(DetailType.SeasonPassOrderComplete, quest, daily, amount, duration, item);

    /// <summary>Creates the analytics event to send when the golden pass gives the player a perk, or the next level of one.</summary>
    /// <param name="level">The level that the perk has now.</param>
    public static AnalyticsEvent SeasonPassGetPerk(ItemId perk, int level) => Create(DetailType.SeasonPassGetPerk)
        .AddData("item_id", perk)
        .AddData("source_extra", level);

    /// <summary>Creates the analytics event for the player's answer to an offer of diamonds in place of a reward that the player can't use yet.</summary>
    /// <param name="isGolden">Whether the reward belongs to the golden pass.</param>
    /// <param name="stage">The stage that gives the reward. The first one is 0.</param>
    /// <param name="taken">Whether the player took the diamonds.</param>
    public static AnalyticsEvent SeasonPassCompensation(bool isGolden, int stage, bool taken) => Create(DetailType.SeasonPassCompensation)
        .AddData("source_id", isGolden ? "golden" : "normal")
        .AddData("source_extra", stage)
        .AddData("result", taken ? "exchange" : "wait");

    /// <summary>Creates the analytics event to send when the player sees the offer for the golden pass.</summary>
    /// <param name="source">The screen from which the player came.</param>
    public static AnalyticsEvent SeasonPassTicketWindowView(string source) => Create(DetailType.SeasonPassTicketWindowView).AddData("source", source);

    /// <summary>Creates the analytics event for buying the golden pass. Usually sent before the payment, which can still be cancelled.</summary>
    /// <param name="source">The screen from which the player came.</param>
    /// <param name="lastCompletedStage">The last stage that the player has completed. The first one is 0, and -1 means that none is completed.</param>
    /// <param name="package">The golden pass's id in the platform's store.</param>
    /// <param name="duration">The time since the player started the season.</param>
    public static AnalyticsEvent SeasonPassBuyTicket(string source, int lastCompletedStage, string package, Duration duration) =>
        Create(DetailType.SeasonPassBuyTicket)
            .AddData("source", source)
            .AddData("source_extra", lastCompletedStage)
            .AddData("packageid", package)
            .AddData("duration", duration);

    /// <summary>Creates the analytics event to send when a screen announces a new season.</summary>
    public static AnalyticsEvent SeasonPassWelcome(SeasonPassData season) => Create(DetailType.SeasonPassWelcomeWindow).AddData("source_id", season.itemId);

    /// <summary>Creates the analytics event to send when the player looks for an item and is taken to the season pass, where it is a reward.</summary>
    public static AnalyticsEvent SeasonPassRedirect(ItemId item) => Create(DetailType.SeasonPassWindowRedirect).AddData("item_id", item);

    static AnalyticsEvent SeasonPassOrder(DetailType detail, QuestBaseData quest, bool daily, float amount, Duration? duration, ItemData? item) =>
        Create(detail)
            .AddData("source_id", quest.itemId)
            .AddData("source_extra", daily ? 0 : 1) // The kind of quest: 0 is daily, 1 is long-term.
            .AddData("amount", amount)
            .AddData("duration", duration?.value)
            .AddData("item_id", item?.itemId.ToKeyString());
}
