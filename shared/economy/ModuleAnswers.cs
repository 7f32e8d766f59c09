using Corvane.Modules;

namespace Corvane;

/// <summary>
/// What configuration asks of modules whose own rules are still to come. A module's own member of the same name takes
/// the place of the one here, which can then go.
/// </summary>
public static class ModuleAnswers
{
    extension(Experiments experiments)
    {
        /// <summary>The player's groups in experiments that run.</summary>
        public IEnumerable<ExperimentId> active => experiments.ids.Where(id => id.ToData() is { enabled: true });

        /// <summary>Names the set of running experiments; 0 without any.</summary>
        public ulong CalculateHashCode() => experiments.active.Aggregate(0UL, (hash, id) => hash ^ unchecked((ulong)id * 7));
    }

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

    extension(Variables variables)
    {
        public int CountUnseenNotifies(ShopPageData page) => 0;
    }
}
