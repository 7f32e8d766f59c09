namespace Corvane;

/// <summary>Sells a currency at a fixed price per unit. The player's amount of this currency doesn't grow automatically.</summary>
public class SimpleStockExchange(float koef, int limit) : IStockExchangeInfo
{
    public Duration Accumulation => Duration.Zero;
    public int Limit => limit;
    public bool NeedDaily => false;

    /// <remarks>Throws for negative amounts, so that a price is never negative.</remarks>
    public int GetCashCost(int amount) => amount >= 0
        ? IntMath.Truncate(MathF.Ceiling(koef * amount))
        : throw new ItemNotFoundException("No suitable offer");
}
