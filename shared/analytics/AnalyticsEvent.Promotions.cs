namespace Corvane;

// Analytics events about offers and advertisements.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for the start of an offer or a timed event.</summary>
    /// <remarks>Promotions with <see cref="PromoData.DryRun"/> are reported as hidden. They run only to measure how many players would get them.</remarks>
    public static AnalyticsEvent StartPromo(PromoData promo, PromoTriggers triggers) => Create(DetailType.StartPromo)
        .AddData("id", (int)promo.itemId)
        .AddData("result", promo.DryRun ? "hidden" : "normal")
        .AddData("packageid", (promo as IPurchasable)?.platformPurchaseId)
        .AddData("offer_type", promo.otherSettings.promoType)
        .AddTriggers(triggers)
        .AddPlayerDetails();

    /// <summary>Creates the analytics event to send when the player sees an offer.</summary>
    /// <param name="autoshow">Whether the offer opened automatically.</param>
    /// <param name="package">The id of the offered product in the platform's store.</param>
    /// <param name="currency">The currency of the price, or null if the store hasn't returned the price yet.</param>
    /// <param name="triggers">The occasions that started the offer.</param>
    public static AnalyticsEvent ShowOffer(AnalyticsPromoType type, bool autoshow, string package, string? currency, float price, PromoTriggers triggers) =>
        Create(DetailType.ShowOffer)
            .AddData("offer_type", type)
            .AddData("source", autoshow ? "auto" : "click")
            .AddPackage(package, currency, price)
            .AddTriggers(triggers)
            .AddPlayerDetails();

    /// <inheritdoc cref="ShowOffer"/>
    /// <summary>Creates the analytics event to send when the page for diamonds or coins contains an offer that the player hasn't seen yet.</summary>
    public static AnalyticsEvent NewSpecialPackage(AnalyticsPromoType type, string package, string? currency, float price, BankType bank) =>
        Create(DetailType.NewSpecialPackage, GetLocation(bank))
            .AddData("offer_type", type)
            .AddPackage(package, currency, price)
            .AddPlayerDetails();

    /// <summary>Creates the analytics event to send when the player has seen an advertisement for another game.</summary>
    /// <param name="trigger">The occasion on which the advertisement was shown.</param>
    /// <param name="isContinued">Whether the player clicked to see more of the other game.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent ExpeditionPromoFarrowind(string trigger, bool isContinued, string details) => Create(DetailType.ExpeditionPromoWindowQX)
        .AddData("source", trigger)
        .AddData("result", isContinued ? "Continue" : "Skip")
        .AddData("details", details);

    /// <summary>Adds all triggers, as a number and as a list of names, and the name of the most important one.</summary>
    AnalyticsEvent AddTriggers(PromoTriggers triggers)
    {
        var priority = triggers.GetPriority();
        return AddData("source_extra", (int)triggers)
            .AddData("step", priority == 0 ? "None" : priority.ToString())
            .AddData("items", triggers.GetTriggersName());
    }
}
