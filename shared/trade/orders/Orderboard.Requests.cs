namespace Corvane.Modules;

// The requests that complete orders, remove them and shorten their cooldown. Their "orderId" is the index of the order's slot on the board.
public sealed partial class Orderboard
{
    public sealed class CollectOrderRequest : Request<Inventory.RewardsResponse>
    {
        public int orderId;

        /// <summary>The items that the player saw. The request fails if the order asks for others. Empty to skip this check.</summary>
        public ItemStack[] required = [];

        protected override void Process(Orderboard module, Inventory.RewardsResponse response)
        {
            var order = GetOrderToCollect(module);
            ExchangeItems(order);
            module.ReplaceOrder(orderId, completedOrder: order);
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.OrderCompleted));
            AnalyticsEvent.OrderComplete(order).ServerTrack();

            // The player's first order has a different cooldown, so this order must be counted afterwards.
            module.collectTime = Timestamp.Now + module.cooldown;
            module.completed++;
            CoreEventBehaviour.TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1);
        }

        /// <summary>Returns the order. Fails in the pause after a delivery, or if the player saw another order.</summary>
        Order GetOrderToCollect(Orderboard module)
        {
            if (!module.collectTime.Passed)
                Fail("Collect cooldown not passed");
            var order = module.GetOrder(orderId);
            if (required is { Length: > 0 } && !required.SequenceEqual(order.required))
                Fail($"Required items not equal [client: {string.Join(", ", required)}] [server: {string.Join(", ", order.required)}]");
            return order;
        }

        /// <summary>Takes the required items from the player, and gives the awards. The request fails if the player lacks items or storage space.</summary>
        void ExchangeItems(Order order)
        {
            ItemStack[] awards = [.. order.AllAwards];
            var info = new TransactionInfo(TransactionSource.OrderboardComplete, orderId);
            Inventory.Instance.Spend(order.required, info);
            Inventory.Instance.Award(awards, checkStorage: true, info);
        }
    }

    /// <summary>Removes an order. The next order in its slot has a cooldown.</summary>
    public sealed class RemoveOrderRequest : Request
    {
        public int orderId;

        protected override void Process(Orderboard module)
        {
            if (!module.CanRemove)
                Fail($"Can't remove this order {orderId}");
            AnalyticsEvent.DeleteOrder(module.GetOrder(orderId)).ServerTrack();
            if (module.ReplaceOrder(orderId) is { } next)
                next.SetCooldown(Duration.Seconds((int)OrderBoardConfig.Instance.removeCooldownByLevel.Current));
            else
                module.RemoveEmptySlots();
        }
    }

    /// <summary>Ends the cooldown of an order, for diamonds.</summary>
    public sealed class SpeedupOrderRequest : SpeedupRequest
    {
        public int orderId;

        protected override void Process(Orderboard module)
        {
            var order = module.GetOrder(orderId);
            if (!SharedUtils.TrySpeedup(order.activeTime, cash, new TransactionInfo(TransactionSource.OrderboardSpeedup, orderId)))
                Fail("Not enough cash to speed up");
            order.Speedup();
        }
    }

    /// <summary>Replaces the order in a slot with a new one.</summary>
    /// <param name="index">The index of the slot.</param>
    /// <param name="completedOrder">The previous order if the player has completed it. Null if it was removed.</param>
    /// <returns>The new order. Null if no character can place one: the slot is then empty until <see cref="Validate()"/> fills it.</returns>
    Order? ReplaceOrder(int index, Order? completedOrder = null)
    {
        // Otherwise, the character and home of the previous order would still count as taken.
        orders[index] = null;
        orders[index] = GenerateOrder(index, completedOrder: completedOrder);
        return orders[index];
    }

    /// <summary>Makes the board shorter, so that later orders move up. <see cref="Validate()"/> adds the slots again.</summary>
    void RemoveEmptySlots() => orders = [.. orders.Where(order => order != null)];

    /// <summary>Returns the order in a slot. If there is none, the running request fails.</summary>
    Order GetOrder(int orderId)
    {
        var order = orders.At(orderId);
        if (order == null)
            RequestBase.Fail("Invalid orderId");
        return order;
    }
}
