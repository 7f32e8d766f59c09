namespace Corvane.Contracts;

/// <summary>The envelope in which the billing service sends its responses: the requested data, or an error.</summary>
/// <remarks>
/// Needed only to call the service over a network. The methods of <see cref="IBillingService"/> return just the data, and the game's own service, which runs
/// in the same process, never creates an envelope.
/// </remarks>
public sealed class BillingResponse<TData>
{
    /// <summary>The requested data. Null if the service responds with an error.</summary>
    public TData? Data { get; set; }

    /// <summary>The result as a number. Only the service defines the values.</summary>
    public int Status { get; set; }

    /// <summary>The time of the response. Only the service defines the unit.</summary>
    public long Timestamp { get; set; }

    /// <summary>The version of the service.</summary>
    public string? Version { get; set; }

    /// <summary>The code of the error.</summary>
    public string? Code { get; set; }

    /// <summary>The text of the error.</summary>
    public string? Error { get; set; }
}
