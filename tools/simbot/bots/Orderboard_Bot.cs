namespace Source.Bot;

/// <summary>Completes orders. Never removes any, so those for goods that the player can't get stay on the board.</summary>
public sealed class Orderboard_Bot : BotModule<Orderboard>
{
    public sealed class CollectOrderRequest : BotRequest<Orderboard.CollectOrderRequest>
    {
        /// <summary>Chooses an order that can be completed.</summary>
        /// <remarks>If there is none, other actions produce the goods that are missing for the orders.</remarks>
        protected override Orderboard.CollectOrderRequest? Setup(CorvaneRequestContext context)
        {
            if (!InstanceReadonly.collectTime.Passed)
                return null;
            Orderboard.CollectOrderRequest? chosen = null;
            for (int i = 0; i < InstanceReadonly.orders.Length; i++)
            {
                if (InstanceReadonly.orders[i] is not { } order)
                    continue;
                // Goods that are already needed become a little more urgent with each failed attempt.
                context.shared.IsUseful(order.required, out int currentPriority);
                // "Enough" also remembers the missing goods, with this priority.
                bool canComplete = context.Enough(order.required, currentPriority + 1);
                // The bot has no preference, so the last possible order replaces the others.
                if (canComplete)
                    chosen = new() { orderId = i };
            }
            return chosen;
        }
    }
}
