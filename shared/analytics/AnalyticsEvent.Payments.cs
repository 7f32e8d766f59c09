namespace Corvane;

// Analytics events about purchases for real money. The location is the part of the game where the player started the purchase.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player has received a purchase.</summary>
    /// <param name="tax">The tax in US dollars.</param>
    public static AnalyticsEvent CreatePaymentAccepted(
        string? currency, string package, float tax, string? transactionId, float amountUsd, string? location) =>
        Create(DetailType.PaymentAccepted, GetLocationType(location))
            .AddData("payment_currency", currency)
            .AddData("packageid", package)
            .AddData("payment_tax", tax)
            .AddData("transaction_id", transactionId)
            .AddData("amount", amountUsd);

    /// <summary>Creates the analytics event that the billing service sends when the profile has been saved with the purchase.</summary>
    public static AnalyticsEvent CreatePaymentCompleted(string package, string? transactionId, string? location) =>
        Create(DetailType.PaymentCompleted, GetLocationType(location))
            .AddData("packageid", package)
            .AddData("transaction_id", transactionId)
            .AddData("uuid", UniqueId.NewUuid());

    /// <summary>Creates the analytics event to send when a payment has failed or was refused.</summary>
    public static AnalyticsEvent CreatePaymentFailed(string package, string? transactionId, string? location) =>
        Create(DetailType.PaymentFailed, GetLocationType(location))
            .AddData("packageid", package)
            .AddData("transaction_id", transactionId);

    public static AnalyticsEvent OpenBankWindow(LocationType? location, BankType bank) =>
        Create(DetailType.OpenBankWindow, location ?? LocationType.Main).AddData("bank_type", bank);

    /// <summary>Creates the analytics event to send when the player sees a package or an offer in the bank.</summary>
    /// <param name="package">The id of the package or offer in the platform's store.</param>
    /// <param name="currency">The currency of the price, or null if the store hasn't returned the price yet.</param>
    /// <param name="price">The price in <paramref name="currency"/>.</param>
    /// <param name="x">The column of the package, starting with 1.</param>
    /// <param name="y">The row of the package, starting with 1.</param>
    /// <param name="bank">The page that sells the package: the one for diamonds or the one for coins.</param>
    public static AnalyticsEvent ViewPackage(string package, string? currency, float price, int x, int y, BankType bank) =>
        Create(DetailType.ViewPackage, GetLocation(bank))
            .AddPackage(package, currency, price)
            .AddData("position", Position(x, y))
            .AddPlayerDetails();

    /// <summary>Returns the location that analytics use for purchases of diamonds or coins.</summary>
    public static LocationType GetLocation(BankType bank) => bank switch
    {
        BankType.Cash => LocationType.Bank,
        BankType.Money => LocationType.MoneyBank,
        _ => LocationType.Main,
    };

    /// <summary>Returns the location with the given name. For unknown names, returns null instead of throwing, so that a paid purchase can't fail.</summary>
    public static LocationType? GetLocationType(string? name) => Enum.TryParse(name, out LocationType location) ? location : null;

    /// <summary>Adds the id of a product in the platform's store, and its price.</summary>
    AnalyticsEvent AddPackage(string package, string? currency, float price) =>
        AddData("packageid", package).AddData("payment_currency", currency).AddData("payment_amount_original", price);
}
