namespace Corvane.Contracts;

/// <summary>The sort order of a page of transactions.</summary>
public enum Order
{
    Asc = 0,
    Desc = 1,
}

/// <summary>The base class of requests that send the data of a payment to the billing service.</summary>
/// <remarks>
/// Members whose names end with "Usd" are amounts in US dollars, the others in <see cref="Currency"/>. The game never uses these requests, so only
/// the service defines the unit of the date.
/// </remarks>
public abstract class TransactionRequest
{
    public string? TransactionId { get; set; }
    public string? PlayerId { get; set; }
    public string? ProductId { get; set; }
    public string? Platform { get; set; }
    public string? Token { get; set; }
    public string? Country { get; set; }
    public string? Currency { get; set; }
    public double Cost { get; set; }
    public double CostUsd { get; set; }
    public double Tax { get; set; }
    public double TaxUsd { get; set; }
    public string? Receipt { get; set; }
    public double PaymentDate { get; set; }
    public CommonStatisticResponse? Stat { get; set; }

    /// <summary>Whether not to report the payment to analytics.</summary>
    public bool SkipStat { get; set; }
}

/// <summary>The base class of responses with the data of a payment that the billing service has stored.</summary>
/// <remarks>The members mean the same as in <see cref="TransactionRequest"/>, but they are null if the request didn't ask for them.</remarks>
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

public sealed class CreateTransactionRequest : TransactionRequest
{
    public PaymentStatus Status { get; set; }
}

public sealed class UpdateTransactionRequest : TransactionRequest
{
    public PaymentStatus? Status { get; set; }
}

public sealed class CreateTransactionResponse : TransactionResponse
{
    public bool IsUpdated { get; set; }
}

public sealed class UpdateTransactionResponse : TransactionResponse
{
    public bool IsUpdated { get; set; }
}

public sealed class GetTransactionResponse : TransactionResponse;

/// <summary>One of the transactions on the requested page. The service responds with an array of them.</summary>
public sealed class GetTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetPlayerTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetProductTransactionsResponse : TransactionResponse;

public sealed class GetTransactionRequest
{
    public string? TransactionId { get; set; }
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

    public string? Platform { get; set; }

    /// <summary>The names of the members that the response should contain.</summary>
    public IEnumerable<string>? Fields { get; set; }
}

/// <summary>Requests all transactions of a period.</summary>
public class GetTransactionsRequest : TransactionsPageRequest
{
    public DateTime From { get; set; }
    public DateTime To { get; set; }
}

public sealed class GetPlayerTransactionsRequest : GetTransactionsRequest
{
    public string? PlayerId { get; set; }
}

public sealed class GetProductTransactionsRequest : TransactionsPageRequest
{
    public string? ProductId { get; set; }
}
