namespace Corvane.Modules;

// The requests that complete orders, remove them and shorten their cooldown.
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
            var awards = order.AwardWithPerks.ToList();
            // During some tales, an order can also contain an item that the tale needs.
            if (Tales.InstanceReadonly.GetReward(order) is { exists: true } taleItem)
                awards.Add(taleItem);
            var info = new TransactionInfo(TransactionSource.OrderboardComplete, orderId);
            Inventory.Instance.Spend(order.required, info);
            Inventory.Instance.Award(awards, checkStorage: true, info);

            // The slot must be empty first. Otherwise, the character and home of the completed order would still count as taken. If no character can
            // place another order, the slot stays empty until the next validation.
            module.orders[orderId] = null;
            module.orders[orderId] = module.GenerateOrder(orderId, completedOrder: order);
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.OrderCompleted));
            AnalyticsEvent.OrderComplete(order).ServerTrack();
            module.collectTime = Timestamp.Now + module.cooldown;
            module.completed++;
            CoreEventBehaviour.TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1);
        }

        /// <summary>Returns the order. The request fails if the player can't complete it now, or saw another one.</summary>
        Order GetOrderToCollect(Orderboard module)
        {
            if (!module.collectTime.Passed)
                Fail("Collect cooldown not passed");
            var order = module.GetOrder(orderId);
            if (required is { Length: > 0 } && !required.SequenceEqual(order.required))
                Fail($"Required items not equal [client: {string.Join(", ", required)}] [server: {string.Join(", ", order.required)}]");
            return order;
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
            module.orders[orderId] = null;
            var next = module.GenerateOrder(orderId);
            if (next == null)
            {
                module.RemoveEmptySlots();
                return;
            }
            next.SetCooldown(Duration.Seconds((int)OrderBoardConfig.Instance.removeCooldownByLevel.Current));
            module.orders[orderId] = next;
        }
    }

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

    /// <summary>Removes the slots for which no character can place an order. Later orders move up, and <see cref="Validate()"/> adds the slots again.</summary>
    void RemoveEmptySlots() => orders = [.. orders.Where(order => order != null)];

    Order GetOrder(int orderId)
    {
        var order = orders.At(orderId);
        if (order == null)
            RequestBase.Fail("Invalid orderId");
        return order;
    }
}
