using Corvane.Gui.Trade;

namespace Corvane.Town;

// Orders of the characters who live in the building. Only buildings at their last level show them.
public partial class CityBuildingBehaviour
{
    /// <summary>The timer that shows the next order when its waiting time is over.</summary>
    Timer? _orderTimer;

    /// <summary>Returns the order that comes from the building, or null. Its character lives there or, at the city hall, can be a guest.</summary>
    public Order? GetOrder() => Array.Find(Orderboard.InstanceReadonly.orders, order => order?.character?.building == sceneId);

    void FollowOrders()
    {
        if (sceneSlot.characters.Length > 0)
            OwnWhileSpawned(Orderboard.Follow(UpdateOrderTooltip));
        OwnWhileSpawned(() => _orderTimer?.Stop());
    }

    /// <summary>Shows the order's tooltip, or closes it if there is no order or the order still has to wait.</summary>
    void UpdateOrderTooltip()
    {
        if (!isBuilt || canUpgrade)
            return;
        var order = GetOrder();
        if (order is { IsCooldown: false })
        {
            ShowOrderTooltip(order);
            return;
        }
        // Without an order, this only stops the timer.
        Timer.SetTimeout(ref _orderTimer, UpdateOrderTooltip, order?.activeTime);
        (activeTooltip as OrderEntityTooltip)?.Close();
    }

    void ShowOrderTooltip(Order order)
    {
        if (activeTooltip is OrderEntityTooltip current)
            current.UpdateOrder(order);
        else
            AddActiveTooltip(new OrderEntityTooltip()).Show(this, order).Forget();
    }
}
