namespace Corvane.Contracts;

// The billing service stores each payment as a transaction. Other programs can add and change transactions with the requests in this file, and find them with
// those in TransactionQueries.cs: see ITransaction. The game itself sends none of these. For each purchase, it sends a CreatePaymentRequest instead, from which
// the service creates the transaction.

/// <summary>The base class of requests that send a payment to the billing service.</summary>
/// <remarks>
/// Members whose names end with "Usd" are amounts in US dollars, the others in <see cref="Currency"/>. If the service stores a new member, add it to
/// <see cref="TransactionResponse"/>, too.
/// </remarks>
public abstract class TransactionRequest
{
    public string? TransactionId { get; set; }

    /// <summary>The id of the player's profile.</summary>
    public string? PlayerId { get; set; }

    /// <summary>The id under which the store sells the product.</summary>
    public string? ProductId { get; set; }

    /// <summary>The store from which the purchase comes: one of the names in <see cref="BillingPlatforms"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? Token { get; set; }

    public string? Country { get; set; }
    public string? Currency { get; set; }
    public double Cost { get; set; }
    public double CostUsd { get; set; }
    public double Tax { get; set; }
    public double TaxUsd { get; set; }

    /// <summary>The store's receipt, as the client has received it.</summary>
    public string? Receipt { get; set; }

    /// <summary>The time of the payment. The service defines the unit.</summary>
    public double PaymentDate { get; set; }

    /// <summary>The analytics services to which the payment was reported.</summary>
    public CommonStatisticResponse? Stat { get; set; }

    /// <summary>Whether not to report the payment to analytics.</summary>
    public bool SkipStat { get; set; }
}

/// <summary>The base class of responses with a payment that the billing service has stored.</summary>
/// <remarks>
/// The members mean the same as in <see cref="TransactionRequest"/>. Here, all of them can be null, because requests such as
/// <see cref="GetTransactionRequest"/> choose what the response contains.
/// </remarks>
public abstract class TransactionResponse
{
    public string? TransactionId { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public string? Platform { get; set; }
    public PaymentStatus? Status { get; set; }
    public string? Token { get; set; }
    public string? Country { get; set; }
    public string? Currency { get; set; }
    public double? Cost { get; set; }
    public double? CostUsd { get; set; }
    public double? Tax { get; set; }
    public double? TaxUsd { get; set; }
    public string? Receipt { get; set; }
    public double? PaymentDate { get; set; }
    public CommonStatisticResponse? Stat { get; set; }
}

/// <summary>Stores a payment.</summary>
public sealed class CreateTransactionRequest : TransactionRequest
{
    public PaymentStatus Status { get; set; }
}

/// <summary>The payment after a <see cref="CreateTransactionRequest"/>.</summary>
public sealed class CreateTransactionResponse : TransactionResponse
{
    /// <summary>Whether the request has updated a stored payment.</summary>
    public bool IsUpdated { get; set; }
}

/// <summary>Changes a stored payment. Set all amounts, because the service can't tell an amount that isn't set from 0.</summary>
public sealed class UpdateTransactionRequest : TransactionRequest
{
    /// <summary>The new status. Unlike for a new payment, it is optional.</summary>
    public PaymentStatus? Status { get; set; }
}

/// <summary>The payment after an <see cref="UpdateTransactionRequest"/>.</summary>
public sealed class UpdateTransactionResponse : TransactionResponse
{
    /// <inheritdoc cref="CreateTransactionResponse.IsUpdated"/>
    public bool IsUpdated { get; set; }
}
