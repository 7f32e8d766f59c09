namespace Corvane;

/// <summary>A fixed price for each unit. Nothing grows by itself.</summary>
public class SimpleStockExchange(float koef, int limit) : IStockExchangeInfo
{
    public Duration Accumulation => Duration.Zero;
    public int Limit => limit;
    public bool NeedDaily => false;

    /// <remarks>Amounts come from players' requests: a negative one would pay the player.</remarks>
    public int GetCashCost(int amount) => amount >= 0
        ? IntMath.Truncate(MathF.Ceiling(koef * amount))
        : throw new ItemNotFoundException("No suitable offer");
}
