namespace Corvane.Contracts;

// The requests for taxes and exchange rates, and the responses to them: see ITax and ICurrency. They are part of the service's contract, but the game never
// sends them, because the service itself adds the tax and the amounts in US dollars to each payment.

/// <summary>Requests the tax on a price.</summary>
public sealed class GetTaxRequest
{
    /// <summary>The store that sells the product: one of the names in <see cref="BillingPlatforms"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The currency of <see cref="Cost"/>. Stores use the codes of ISO 4217, such as "EUR".</summary>
    public string? Currency { get; set; }

    /// <summary>The buyer's country. Only the service defines the format.</summary>
    public string? Country { get; set; }

    /// <summary>The price.</summary>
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
    /// <summary>The currency, in the same format as for <see cref="GetTaxRequest"/>.</summary>
    public string? Currency { get; set; }
}

public sealed class GetExchangeRateResponse
{
    /// <summary>The rate between the currency and the US dollar. Only the service defines which of them is worth 1.</summary>
    public double Rate { get; set; }
}
