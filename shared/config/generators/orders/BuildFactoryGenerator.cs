namespace Corvane;

/// <summary>Asks for the product of a factory that the player could build but hasn't.</summary>
public class BuildFactoryGenerator : OrderBoardGenerator
{
    /// <summary>No more of these orders once the board holds so many.</summary>
    public LevelDependency maxNotProducibleOrders;

    /// <summary>Orders for one factory's product, by how many levels ago it opened; below 1 it is a chance.</summary>
    public float[] differenceMaxCount = [];

    /// <summary>The largest amount asked for, by the same difference.</summary>
    public float[] maxItemCountInOrder = [];

    public int maxItemsInOrder;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Factory;
}
