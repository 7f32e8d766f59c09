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
