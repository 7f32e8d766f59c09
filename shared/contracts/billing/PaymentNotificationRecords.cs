namespace Corvane.Contracts;

// The request and the response of IPayment.Notification. They are part of the billing service's contract, but the game itself never uses them.

/// <summary>Passes a store's notification about a subscription to the billing service.</summary>
public sealed class PaymentNotificationRequest
{
    /// <summary>The store that has sent the notification: one of the names in <see cref="BillingPlatforms"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The time of the event, in milliseconds.</summary>
    public long EventTimeMillis { get; set; }

    /// <summary>The name of the game in the store.</summary>
    public string? PackageName { get; set; }

    public SubscriptionNotification? SubscriptionNotification { get; set; }
}

/// <summary>An event of a subscription, such as its renewal, and the state of the subscription.</summary>
public sealed class SubscriptionNotification
{
    public NotificationType NotificationType { get; set; }
    public string? TransactionId { get; set; }

    /// <summary>The id of the transaction with which the subscription began.</summary>
    public string? OriginalTransactionId { get; set; }

    public string? ProductId { get; set; }

    /// <summary>The time at which the subscription ends. Only the service defines the unit.</summary>
    public long Expire { get; set; }

    /// <summary>Whether the subscription is in its free trial.</summary>
    public bool Trial { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? PurchaseToken { get; set; }
}

/// <summary>The service's response to a notification. Its members mean the same as those of <see cref="SubscriptionNotification"/>.</summary>
public sealed class PaymentNotificationResponse
{
    /// <summary>The value of a <see cref="Contracts.NotificationType"/>. The service's contract defines it as an integer here.</summary>
    public int NotificationType { get; set; }

    public string? OriginalTransactionId { get; set; }
    public long Expire { get; set; }
    public bool Trial { get; set; }
}
