using Corvane.Modules;

namespace Corvane;

/// <summary>The scripted orders of a new player, one after the other.</summary>
public class FirstOrderGenerator : OrderBoardGenerator
{
    public class FirstOrder
    {
        /// <summary>Columns of the designers' sheets.</summary>
        public enum Columns
        {
            Required,
            Award,
        }

        [SheetColumn(Columns.Required)]
        public ItemStack[] required = [];

        [SheetColumn(Columns.Award)]
        public ItemStack[] award = [];
    }

    public FirstOrder[] firstOrders = [];

    public override bool IsRandom => false;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.First;

    /// <summary>Waits until the player can have the goods of the next one.</summary>
    public override Order? TryGenerateOrder(Orderboard board) =>
        firstOrders.At(board.firstOrders) is { } next && ItemsMap.Instance.IsAvailable(next.required)
            ? new() { required = [.. next.required], award = [.. next.award] }
            : null;

    public override void OnOrderGenerated(Orderboard board) => board.firstOrders++;

    public override void OnTestGeneration(Orderboard board) => board.firstOrders = 0;
}
