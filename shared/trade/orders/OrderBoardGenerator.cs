using Corvane.Modules;

namespace Corvane;

/// <summary>Makes orders of one kind, or declines.</summary>
/// <remarks>
/// The draws must happen in the order in which they stand here: client and server make the same orders from the same
/// state. A generator that declines before it draws leaves the player's generator as it was.
/// </remarks>
public abstract class OrderBoardGenerator
{
    /// <summary>Not scripted.</summary>
    public virtual bool IsRandom => true;

    public abstract OrderBoardGeneratorType Type { get; }

    /// <summary>A new order, or none.</summary>
    public abstract Order? TryGenerateOrder(Orderboard board);

    /// <summary>The board has taken the order.</summary>
    public virtual void OnOrderGenerated(Orderboard board) { }

    public virtual bool FilterTestRequest(RequestBase request) => true;

    /// <summary>For tests: changes the board so that the generator has an order to make.</summary>
    public virtual void OnTestGeneration(Orderboard board) { }

    /// <summary>An order for these stacks, with the usual award.</summary>
    protected static Order MakeOrder(ItemStack[] required) => new()
    {
        required = required,
        award = OrderAwardGenerator.GenerateAward(required, OrderBoardConfig.Instance.defaultGenerator),
    };
}
