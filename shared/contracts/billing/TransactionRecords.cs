namespace Corvane.Contracts;

// The records with which programs read and change the payments that the billing service has stored, see ITransaction. The game itself sends none of them.

/// <summary>The sort order of a page of transactions.</summary>
public enum Order
{
    Asc = 0,
    Desc = 1,
}

/// <summary>The base class of requests that send the data of a payment to the billing service.</summary>
/// <remarks>Members whose names end with "Usd" are amounts in US dollars, the others in <see cref="Currency"/>.</remarks>
public abstract class TransactionRequest
{
    public string? TransactionId { get; set; }

    /// <summary>The id of the player's profile.</summary>
    public string? PlayerId { get; set; }

    /// <summary>The id under which the store sells the product.</summary>
    public string? ProductId { get; set; }

    /// <summary>The store from which the purchase comes, such as "google".</summary>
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

    /// <summary>The time of the payment. Only the service defines the unit.</summary>
    public double PaymentDate { get; set; }

    /// <summary>The analytics services to which the payment was reported.</summary>
    public CommonStatisticResponse? Stat { get; set; }

    /// <summary>Whether not to report the payment to analytics.</summary>
    public bool SkipStat { get; set; }
}

/// <summary>The base class of responses with the data of a payment that the billing service has stored.</summary>
/// <remarks>
/// The members mean the same as in <see cref="TransactionRequest"/>, so new ones must be added to both classes. Here, all of them can be null, because
/// requests such as <see cref="GetTransactionRequest"/> choose what the response contains.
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

/// <summary>Changes a stored payment.</summary>
public sealed class UpdateTransactionRequest : TransactionRequest
{
    /// <summary>The new status. Unlike for a new payment, it is optional.</summary>
    public PaymentStatus? Status { get; set; }
}

public sealed class CreateTransactionResponse : TransactionResponse
{
    /// <summary>Whether the request has updated a stored payment.</summary>
    public bool IsUpdated { get; set; }
}

public sealed class UpdateTransactionResponse : TransactionResponse
{
    /// <inheritdoc cref="CreateTransactionResponse.IsUpdated"/>
    public bool IsUpdated { get; set; }
}

public sealed class GetTransactionResponse : TransactionResponse;

/// <summary>One of the transactions on the requested page. The service responds with an array of them.</summary>
public sealed class GetTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetPlayerTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetProductTransactionsResponse : TransactionResponse;

/// <summary>Requests a single transaction.</summary>
public sealed class GetTransactionRequest
{
    public string? TransactionId { get; set; }

    /// <inheritdoc cref="TransactionRequest.Platform"/>
    public string? Platform { get; set; }

    /// <inheritdoc cref="TransactionsPageRequest.Fields"/>
    public IEnumerable<string>? Fields { get; set; }
}

/// <summary>The base class of requests for one page of transactions.</summary>
public abstract class TransactionsPageRequest
{
    public Order Order { get; set; }

    /// <summary>The number of transactions before the page.</summary>
    public int Offset { get; set; }

    /// <summary>The maximum number of transactions on the page.</summary>
    public int Limit { get; set; } = 50;

    /// <inheritdoc cref="TransactionRequest.Platform"/>
    public string? Platform { get; set; }

    /// <summary>The names of the members that the response should contain.</summary>
    public IEnumerable<string>? Fields { get; set; }
}

/// <summary>Requests the transactions of all players in a period.</summary>
public class GetTransactionsRequest : TransactionsPageRequest
{
    public DateTime From { get; set; }
    public DateTime To { get; set; }
}

/// <summary>Requests the transactions of one player in a period.</summary>
public sealed class GetPlayerTransactionsRequest : GetTransactionsRequest
{
    public string? PlayerId { get; set; }
}

/// <summary>Requests the transactions in which a certain product was sold, regardless of their time.</summary>
public sealed class GetProductTransactionsRequest : TransactionsPageRequest
{
    public string? ProductId { get; set; }
}
