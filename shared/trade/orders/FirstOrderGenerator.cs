using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the predefined orders for new players, one after another.</summary>
public class FirstOrderGenerator : OrderBoardGenerator
{
    public class FirstOrder
    {
        /// <summary>The columns of this class in the designers' spreadsheets.</summary>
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

    /// <summary>Returns the next predefined order. Null if there are no more, or if the player can't get the items yet.</summary>
    public override Order? TryGenerateOrder(Orderboard board) =>
        firstOrders.At(board.firstOrders) is { } next && ItemsMap.Instance.IsAvailable(next.required)
            ? new() { required = [.. next.required], award = [.. next.award] }
            : null;

    public override void OnOrderGenerated(Orderboard board) => board.firstOrders++;

    public override void OnTestGeneration(Orderboard board) => board.firstOrders = 0;
}
