namespace Corvane.Contracts;

// The requests that find payments in the billing service, and the responses to them: see ITransaction. Like those in TransactionRecords.cs, they are for other
// programs, and the game itself never sends them.

/// <summary>The sort order of a page of transactions.</summary>
public enum Order
{
    Asc = 0,
    Desc = 1,
}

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

/// <summary>The requested transaction.</summary>
public sealed class GetTransactionResponse : TransactionResponse;

/// <summary>One of the transactions on the requested page. The service responds with an array of them.</summary>
public sealed class GetTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetPlayerTransactionsResponse : TransactionResponse;

/// <inheritdoc cref="GetTransactionsResponse"/>
public sealed class GetProductTransactionsResponse : TransactionResponse;
