/*
 * Holds the requests for one subscription, by transaction, or for those of a player, and the
 * description of a subscription with its payments. The classes only carry values: the flags are
 * false unless the caller sets them, and nothing is checked here.
 */
namespace Corvane.Contracts;

public sealed class GetSubscriptionRequest
{
    public string? TransactionId { get; set; }
    public string? Platform { get; set; }
    public bool Links { get; set; }
    public bool Validate { get; set; }
}

public sealed class GetSubscriptionsRequest
{
    public string? PlayerId { get; set; }
    public string? Platform { get; set; }
    public bool Links { get; set; }
}

public sealed class GetSubscriptionResponse
{
    public string? TransactionId { get; set; }
    public string? SubscriptionId { get; set; }
    public SubscriptionStatus Status { get; set; }
    public string? Token { get; set; }
    public string? Platform { get; set; }
    public string? PlayerId { get; set; }
    public bool TrialConsumed { get; set; }
    public long? ExpirationDate { get; set; }
    /// <summary>
    /// Can be null, so check it before going through the payments.
    /// </summary>
    public SubscriptionLink[]? Links { get; set; }
}

/// <summary>One payment of a subscription.</summary>
public sealed class SubscriptionLink
{
    public string? TransactionId { get; set; }
    public PaymentStatus Status { get; set; }
    public string? Token { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    /// <summary>
    /// Nullable, unlike in TransactionRequest, so a missing amount differs from 0.
    /// </summary>
    public double? Cost { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double? CostUsd { get; set; }
    public double? Tax { get; set; }
    public double? TaxUsd { get; set; }
    /// <summary>
    /// TransactionResponse has a double here, so copying from it needs a cast, which drops any
    /// fraction.
    /// </summary>
    public long? PaymentDate { get; set; }
}
