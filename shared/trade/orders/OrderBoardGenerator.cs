using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders of one type.</summary>
/// <remarks>
/// Client and server must generate the same orders, so the order in which random numbers are used must not change. A
/// generator that returns null before it uses a random number leaves the player's random numbers unchanged.
/// </remarks>
public abstract class OrderBoardGenerator
{
    /// <summary>Whether the orders are random, not predefined.</summary>
    public virtual bool IsRandom => true;

    public abstract OrderBoardGeneratorType Type { get; }

    /// <summary>Returns a new order, or null if the generator has none now.</summary>
    public abstract Order? TryGenerateOrder(Orderboard board);

    /// <summary>Called when the board has accepted the generator's order.</summary>
    public virtual void OnOrderGenerated(Orderboard board) { }

    public virtual bool FilterTestRequest(RequestBase request) => true;

    /// <summary>Changes the board so that the generator returns an order. Only for tests.</summary>
    public virtual void OnTestGeneration(Orderboard board) { }

    /// <summary>Creates an order for these items, and computes its award from them.</summary>
    protected static Order MakeOrder(ItemStack[] required) => new()
    {
        required = required,
        award = OrderAwardGenerator.GenerateAward(required, OrderBoardConfig.Instance.defaultGenerator),
    };
}
