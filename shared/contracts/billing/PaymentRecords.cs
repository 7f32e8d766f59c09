namespace Corvane.Contracts;

// The two requests that the game sends to the billing service for each purchase, and the responses to them. Members whose names end with "Usd" are amounts in
// US dollars, all other amounts are in the payment's currency.

/// <summary>Asks the billing service to verify a purchase with the store.</summary>
public sealed class CreatePaymentRequest
{
    /// <summary>The store from which the purchase comes, such as "Google": the name of a <see cref="BillingPlatform"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The id of the player's profile.</summary>
    public string? PlayerId { get; set; }

    /// <summary>The id under which the store sells the product.</summary>
    public string? ProductId { get; set; }

    /// <summary>The price that the player has paid.</summary>
    public double Cost { get; set; }

    public string? Currency { get; set; }
    public string? Country { get; set; }

    /// <summary>The store's receipt, as the client has received it.</summary>
    public string? Receipt { get; set; }

    /// <summary>Always null here. The game selects the analytics services that receive the purchase when it completes the payment.</summary>
    public CommonStatisticRequest? Stat { get; set; }
}

/// <summary>A payment as the billing service has stored it.</summary>
/// <remarks>
/// The game needs the status, both amounts in US dollars, the currency, the platform and the transaction's id. It ignores everything else, so only the service
/// defines, for example, the units of the dates and the meaning of <see cref="IsUpdated"/>.
/// </remarks>
public sealed class CreatePaymentResponse
{
    /// <summary>The id with which the payment is completed later. If it is missing, the game uses the store's id for the purchase.</summary>
    public string? TransactionId { get; set; }

    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }

    /// <summary>The result of the verification. The player gets the purchase only if it is <see cref="PaymentStatus.Validated"/>.</summary>
    public PaymentStatus Status { get; set; }

    public SubscriptionStatus? SubscriptionStatus { get; set; }
    public string? Platform { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? Token { get; set; }

    public double? Cost { get; set; }

    /// <summary>The price in US dollars. If this or <see cref="TaxUsd"/> is null, the purchase fails.</summary>
    public double? CostUsd { get; set; }

    public double? Tax { get; set; }
    public double? TaxUsd { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double? PaymentDate { get; set; }
    public CommonStatisticResponse? Stat { get; set; }
    public double? Timestamp { get; set; }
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

/// <summary>The completed payment. The game ignores this response.</summary>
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
