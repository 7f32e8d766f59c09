using Corvane.Modules;

namespace Corvane;

/// <summary>
/// What configuration asks of modules whose own rules are still to come. A module's own member of the same name takes
/// the place of the one here, which can then go.
/// </summary>
public static class ModuleAnswers
{
    extension(Hydroplanes planes)
    {
        /// <summary>An island that the player has bought gives the item.</summary>
        public bool CanGet(ItemData item) => HydroplaneData.Instance.GetAllRewards()
            .Any(reward => reward.Award.itemId == item.itemId && planes.boughtIslands?.ContainsKey(reward.Island.itemId) == true);
    }

    extension(Cargoport port)
    {
        /// <summary>What is still to be loaded.</summary>
        public IEnumerable<ItemStack> Required =>
            (port.ships ?? []).OfType<CargoportShip>().SelectMany(ship => ship.required ?? []).Where(slot => !slot.done).Select(slot => slot.item);
    }

    extension(Orderboard board)
    {
        public IEnumerable<ItemStack> Required => board.orders.OfType<Order>().SelectMany(order => order.required);

        public int CountOrdersWithItem(ItemData item) =>
            board.orders.OfType<Order>().Count(order => order.required.Any(stack => stack.itemId == item.itemId));

        public bool CanRemove => Inventory.InstanceReadonly.level >= OrderBoardConfig.Instance.cancellableLevel;
    }

    extension(Order order)
    {
        public bool IsCooldown => !order.activeTime.Passed;
    }
}
