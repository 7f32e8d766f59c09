namespace Corvane.Contracts;

/// <summary>Asks the billing service to verify a purchase with the store.</summary>
public sealed class CreatePaymentRequest
{
    /// <summary>The store from which the purchase comes, such as "Google": the name of a <see cref="BillingPlatform"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The id of the player's profile.</summary>
    public string? PlayerId { get; set; }

    /// <summary>The id under which the store sells the product.</summary>
    public string? ProductId { get; set; }

    /// <summary>The price that the player has paid, in <see cref="Currency"/>.</summary>
    public double Cost { get; set; }

    public string? Currency { get; set; }
    public string? Country { get; set; }

    /// <summary>The store's receipt, as the client has received it.</summary>
    public string? Receipt { get; set; }

    public CommonStatisticRequest? Stat { get; set; }
}

/// <summary>A payment as the billing service has stored it.</summary>
/// <remarks>
/// Members whose names end with "Usd" are amounts in US dollars, the others in <see cref="Currency"/>. The game never uses the dates,
/// whose unit the service defines.
/// </remarks>
public sealed class CreatePaymentResponse
{
    /// <summary>The id with which the payment is completed later.</summary>
    public string? TransactionId { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public PaymentStatus Status { get; set; }
    public SubscriptionStatus? SubscriptionStatus { get; set; }
    public string? Platform { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? Token { get; set; }
    public double? Cost { get; set; }
    public double? CostUsd { get; set; }
    public double? Tax { get; set; }
    public double? TaxUsd { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double? PaymentDate { get; set; }
    public CommonStatisticResponse? Stat { get; set; }
    public double? Timestamp { get; set; }

    /// <summary>Whether the service has updated its record of the payment.</summary>
    public bool IsUpdated { get; set; }

    public bool IsSubscription { get; set; }

    /// <summary>Whether the player has already used the subscription's free trial.</summary>
    public bool? TrialConsumed { get; set; }

    /// <summary>The time at which the subscription ends.</summary>
    public long? ExpirationDate { get; set; }
}

/// <summary>Tells the billing service that the player has received a purchase, and that the profile is stored.</summary>
public sealed class CompletePaymentRequest
{
    public string? TransactionId { get; set; }
    public string? Platform { get; set; }
    public CommonStatisticRequest? Stat { get; set; }
}

/// <inheritdoc cref="CreatePaymentResponse"/>
public sealed class CompletePaymentResponse
{
    public string? TransactionId { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public PaymentStatus Status { get; set; }
    public string? Platform { get; set; }
    public string? Token { get; set; }
    public double? Cost { get; set; }
    public double? CostUsd { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double? PaymentDate { get; set; }
    public CommonStatisticResponse? Stat { get; set; }
}

/// <summary>A store's notification about a subscription.</summary>
public sealed class PaymentNotificationRequest
{
    public string? Platform { get; set; }

    /// <summary>The time of the event, in milliseconds.</summary>
    public long EventTimeMillis { get; set; }

    /// <summary>The name of the game in the store.</summary>
    public string? PackageName { get; set; }

    public SubscriptionNotification? SubscriptionNotification { get; set; }
}

public sealed class SubscriptionNotification
{
    public NotificationType NotificationType { get; set; }
    public string? TransactionId { get; set; }

    /// <summary>The id of the transaction with which the subscription began.</summary>
    public string? OriginalTransactionId { get; set; }

    public string? ProductId { get; set; }

    /// <summary>The time at which the subscription ends.</summary>
    public long Expire { get; set; }

    /// <summary>Whether the subscription is in its free trial.</summary>
    public bool Trial { get; set; }

    public string? PurchaseToken { get; set; }
}

public sealed class PaymentNotificationResponse
{
    /// <summary>The number of the event, see <see cref="Contracts.NotificationType"/>.</summary>
    public int NotificationType { get; set; }
    public string? OriginalTransactionId { get; set; }
    public long Expire { get; set; }
    public bool Trial { get; set; }
}

public sealed class GetTaxRequest
{
    public string? Platform { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double Cost { get; set; }
}

public sealed class GetTaxResponse
{
    /// <summary>The tax as an amount in the request's currency, not as a rate.</summary>
    public double Tax { get; set; }
}

/// <summary>Requests the exchange rate with which the service converts amounts to US dollars.</summary>
public sealed class GetExchangeRateRequest
{
    public string? Currency { get; set; }
}

public sealed class GetExchangeRateResponse
{
    public double Rate { get; set; }
}

/// <summary>A response from the billing service: the requested data, or an error.</summary>
public sealed class BillingResponse<TData>
{
    /// <summary>The requested data. Null if the service responds with an error.</summary>
    public TData? Data { get; set; }

    public int Status { get; set; }
    public long Timestamp { get; set; }

    /// <summary>The version of the service.</summary>
    public string? Version { get; set; }

    /// <summary>The code of the error.</summary>
    public string? Code { get; set; }

    /// <summary>The text of the error.</summary>
    public string? Error { get; set; }
}
