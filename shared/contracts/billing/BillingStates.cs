namespace Corvane.Contracts;

/// <summary>The names of the billing platforms in lower case.</summary>
public static class BillingPlatforms
{
    public const string Fake = "fake";
    public const string Google = "google";
    public const string Ios = "ios";
    public const string Huawei = "huawei";
}

public enum PaymentStatus
{
    Errored = -1,
    Created = 0,
    Validated = 1,
    Completed = 2,
    Refunded = 3,
}

public enum SubscriptionStatus
{
    Errored = -1,
    Created = 0,
    Active = 1,
    Graced = 2,
    Pause = 3,
    Hold = 4,
    Cancelled = 5,
    Revoked = 6,
    Expired = 7,
    Refunded = 8,
}

/// <summary>The events of a subscription that a store reports, with the store's own numbers.</summary>
public enum NotificationType
{
    SubscriptionRecovered = 1,
    SubscriptionRenewed = 2,
    SubscriptionCanceled = 3,
    SubscriptionPurchased = 4,
    SubscriptionOnHold = 5,
    SubscriptionInGracePeriod = 6,
    SubscriptionRestarted = 7,
    SubscriptionPriceChangeConfirmed = 8,
    SubscriptionDeffered = 9,
    SubscriptionPaused = 10,
    SubscriptionPauseScheduleChanged = 11,
    SubscriptionRevoked = 12,
    SubscriptionExpired = 13,
}
