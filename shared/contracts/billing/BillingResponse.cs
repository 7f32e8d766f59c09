namespace Corvane.Contracts;

/// <summary>A response from the billing service: the requested data, or an error.</summary>
/// <remarks>The game never uses it, because the methods of <see cref="IBillingService"/> return only the data.</remarks>
public sealed class BillingResponse<TData>
{
    /// <summary>The requested data. Null if the service responds with an error.</summary>
    public TData? Data { get; set; }

    public int Status { get; set; }
    public long Timestamp { get; set; }

    /// <summary>The version of the service.</summary>
    public string? Version { get; set; }

    /// <summary>The code of the error.</summary>
    public string? Code { get; set; }

    /// <summary>The text of the error.</summary>
    public string? Error { get; set; }
}
