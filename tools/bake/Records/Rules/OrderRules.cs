/*
 * Compares the generators of the order board with the levels from which goods can be obtained, and
 * the first order with what new players hold. Check goes through the generators one by one and
 * passes each result to the design's Expect, so one broken rule doesn't hide the next.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that the order board asks only for goods that players can have.</summary>
static class OrderRules
{
    public static void Check(Design design)
    {
        var board = design.One<OrderBoardConfig>();
        var simple = board.simpleGenerator;
        design.Expect(simple.levelRange.min >= 2, board, "simple orders must not begin before level 2, because they would replace the first order");
        foreach (var item in simple.allowedItems)
            design.Expect(design.Goods[item] <= simple.levelRange.min, board, $"simple orders ask for {item.name} too early");

        // Players still have these goods from the tutorials that precede the first order.
        var items = design.Settings.items;
        // A single held stack must cover each required one: an order for 3 milk passes, one for 4
        // fails.
        ItemStack[] held = [ItemStack.Item(items.milk, 3), ItemStack.Item(items.bread, 1), ItemStack.Item(items.wheat, 6)];
        foreach (var stack in board.firstOrdersGenerator.firstOrders[0].required)
            design.Expect(held.Any(other => other == stack && other.amount >= stack.amount), board,
                $"new players don't have enough {design.Name(stack.itemId)} for the first order");

        var full = board.storageFullGenerator;
        design.Expect(full.ContainersRange is { min: >= 1, max: >= 2 } && full.DurationCheckValue >= 1, board, "orders for a full barn would be empty");
        design.Expect(board.storageEmptyGenerator.OrderAmountValueRange is { min: >= 1, max: >= 1 }, board, "orders for an empty barn would be empty");
        var factory = board.buildFactoryGenerator;
        design.Expect(factory.differenceMaxCount.Length > 0 && factory.maxItemCountInOrder.Length > 0 && factory.maxItemsInOrder > 0, board,
            "orders for new factories would be empty");
        // Players below cancellableLevel would be stuck with such an order. If that level is 5,
        // the generator may begin at 5 but not at 4.
        design.Expect(board.deleteMeGenerator.levelRange.min >= board.cancellableLevel, board,
            "deleteMeGenerator begins before the level from which players can remove orders");
        // Testing the lowest level is enough, because goods that are obtainable there stay
        // obtainable at higher levels.
        design.Expect(design.Goods.AreObtainable(board.deleteMeGenerator.required, board.deleteMeGenerator.levelRange.min), board,
            "deleteMeGenerator asks for goods too early");
    }
}
