namespace Corvane;

// Purchases for real money. A location comes by its name, as the client sent it.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent CreatePaymentAccepted(string? currency, string package, float tax, string? transactionId,
        float amountUsd, string? location) => Create(DetailType.PaymentAccepted, GetLocationType(location))
        .AddData("payment_currency", currency)
        .AddData("packageid", package)
        .AddData("payment_tax", tax)
        .AddData("transaction_id", transactionId)
        .AddData("amount", amountUsd);

    public static AnalyticsEvent CreatePaymentCompleted(string package, string? transactionId, string? location) =>
        Create(DetailType.PaymentCompleted, GetLocationType(location))
            .AddData("packageid", package)
            .AddData("transaction_id", transactionId)
            .AddData("uuid", UniqueId.NewUuid());

    public static AnalyticsEvent CreatePaymentFailed(string package, string? transactionId, string? location) =>
        Create(DetailType.PaymentFailed, GetLocationType(location))
            .AddData("packageid", package)
            .AddData("transaction_id", transactionId);

    public static AnalyticsEvent OpenBankWindow(LocationType? location, BankType bank) =>
        Create(DetailType.OpenBankWindow, location ?? LocationType.Main).AddData("bank_type", bank);

    /// <param name="package">The store's name of it.</param>
    /// <param name="currency">None while the store doesn't know it.</param>
    /// <param name="price">In that currency.</param>
    /// <param name="x">Its column, from 1.</param>
    /// <param name="y">Its row, from 1.</param>
    /// <param name="bank">Where it is sold.</param>
    public static AnalyticsEvent ViewPackage(string package, string? currency, float price, int x, int y, BankType bank) => Create(DetailType.ViewPackage, GetLocation(bank))
        .AddData("packageid", package)
        .AddData("payment_currency", currency)
        .AddData("payment_amount_original", price)
        .AddData("position", Position(x, y))
        .AddData("details", AnalyticsPlayerDetails.ToJsonString());

    /// <summary>Where purchases of a bank count.</summary>
    public static LocationType GetLocation(BankType bank) => bank switch
    {
        BankType.Cash => LocationType.Bank,
        BankType.Money => LocationType.MoneyBank,
        _ => LocationType.Main,
    };

    /// <summary>A name that this build doesn't know must not cost the player what was paid for.</summary>
    public static LocationType? GetLocationType(string? name) => Enum.TryParse(name, out LocationType location) ? location : null;
}
