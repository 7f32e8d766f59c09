namespace Corvane;

/// <summary>The scripted orders of a new player, one after the other.</summary>
public class FirstOrderGenerator : OrderBoardGenerator
{
    public class FirstOrder
    {
        public ItemStack[] required = [];
        public ItemStack[] award = [];
    }

    public FirstOrder[] firstOrders = [];

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.First;
}
