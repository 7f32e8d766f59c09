namespace Corvane;

/// <summary>A fixed price for each unit. Nothing grows by itself.</summary>
public class SimpleStockExchange(float koef, int limit) : IStockExchangeInfo
{
    public Duration Accumulation => Duration.Zero;
    public int Limit => limit;
    public bool NeedDaily => false;

    public int GetCashCost(int amount) => IntMath.Truncate(MathF.Ceiling(koef * amount));
}
