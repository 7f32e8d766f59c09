namespace Corvane.Contracts;

/// <summary>Asks the billing service to verify a purchase with the store.</summary>
public sealed class CreatePaymentRequest
{
    public string? Platform { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public double Cost { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public string? Receipt { get; set; }
    public CommonStatisticRequest? Stat { get; set; }
}

public sealed class CreatePaymentResponse
{
    public string? TransactionId { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public PaymentStatus Status { get; set; }
    public SubscriptionStatus? SubscriptionStatus { get; set; }
    public string? Platform { get; set; }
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
    public bool IsUpdated { get; set; }
    public bool IsSubscription { get; set; }
    public bool? TrialConsumed { get; set; }
    public long? ExpirationDate { get; set; }
}

/// <summary>Tells the billing service that the player has received a purchase, and that the profile is stored.</summary>
public sealed class CompletePaymentRequest
{
    public string? TransactionId { get; set; }
    public string? Platform { get; set; }
    public CommonStatisticRequest? Stat { get; set; }
}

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
    public long EventTimeMillis { get; set; }
    public string? PackageName { get; set; }
    public SubscriptionNotification? SubscriptionNotification { get; set; }
}

public sealed class SubscriptionNotification
{
    public NotificationType NotificationType { get; set; }
    public string? TransactionId { get; set; }
    public string? OriginalTransactionId { get; set; }
    public string? ProductId { get; set; }
    public long Expire { get; set; }
    public bool Trial { get; set; }
    public string? PurchaseToken { get; set; }
}

public sealed class PaymentNotificationResponse
{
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
    public double Tax { get; set; }
}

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
    public TData? Data { get; set; }
    public int Status { get; set; }
    public long Timestamp { get; set; }
    public string? Version { get; set; }
    public string? Code { get; set; }
    public string? Error { get; set; }
}
