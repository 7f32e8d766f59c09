namespace Source.Bot;

/// <summary>Completes orders. Never removes any, so those for goods that the player can't get stay on the board.</summary>
public sealed class Orderboard_Bot : BotModule<Orderboard>
{
    public sealed class CollectOrderRequest : BotRequest<Orderboard.CollectOrderRequest>
    {
        /// <summary>Chooses an order that can be completed.</summary>
        /// <remarks>If there is none, notes which goods are missing for all orders, so that other actions produce them.</remarks>
        protected override Orderboard.CollectOrderRequest? Setup(CorvaneRequestContext context)
        {
            if (!InstanceReadonly.collectTime.Passed)
                return null;
            Orderboard.CollectOrderRequest? chosen = null;
            for (int i = 0; i < InstanceReadonly.orders.Length; i++)
            {
                if (InstanceReadonly.orders[i] is not { } order)
                    continue;
                context.shared.IsUseful(order.required, out int priority);
                if (context.Enough(order.required, priority + 1))
                    chosen = new() { orderId = i };
            }
            return chosen;
        }
    }
}
