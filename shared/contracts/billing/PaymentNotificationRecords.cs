namespace Corvane.Contracts;

// What a store reports about subscriptions. The game never uses these records, so only the service defines the units of most times.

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
