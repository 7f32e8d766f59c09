namespace Corvane.Contracts;

// Requests for taxes and exchange rates. The game never sends them.

public sealed class GetTaxRequest
{
    public string? Platform { get; set; }
    public string? Currency { get; set; }
    public string? Country { get; set; }
    public double Cost { get; set; }
}

public sealed class GetTaxResponse
{
    /// <summary>The tax as an amount in the request's currency, not as a rate.</summary>
    public double Tax { get; set; }
}

/// <summary>Requests the exchange rate with which the service converts amounts to US dollars.</summary>
public sealed class GetExchangeRateRequest
{
    public string? Currency { get; set; }
}

public sealed class GetExchangeRateResponse
{
    public double Rate { get; set; }
}
