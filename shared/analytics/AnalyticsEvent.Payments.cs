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

    /// <summary>A name that this build doesn't know must not cost the player what was paid for.</summary>
    public static LocationType? GetLocationType(string? name) => Enum.TryParse(name, out LocationType location) ? location : null;
}
