/*
 * Builds the events for visits, session starts, language changes and avatar changes by chaining
 * AddData calls onto a new event.
 */
namespace Corvane;

// The player's account and settings.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent Visit() => Create(DetailType.Visit).AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>
    /// The language is stored under "step", so whoever reads these events must look for it there.
    /// </summary>
    public static AnalyticsEvent SessionStart(string? systemInfo, string? languageISO) => Create(DetailType.SessionStart)
        .AddData("details", systemInfo)
        .AddData("step", languageISO);

    /// <summary>
    /// The old language goes under "source_id" and the new one under "source".
    /// </summary>
    public static AnalyticsEvent LanguageChange(string? from, string? to) => Create(DetailType.LanguageChange)
        .AddData("source_id", from)
        .AddData("source", to);

    public static AnalyticsEvent ChangeAvatar(ItemId avatar, ItemId previous) => Create(DetailType.ChangeAvatar)
        .AddData("item_id", avatar)
        .AddData("source_id", previous);
}
