using Corvane.Services;

namespace Corvane.Gui.Trade;

/// <summary>The selected order of the order board. It stays selected while the board is closed.</summary>
sealed class OrderSelection
{
    /// <summary>Whether analytics know that the player has seen the selected order.</summary>
    bool _viewOrderTracked;

    /// <summary>The index of the selected order on the board, or -1. Requests call this index the order's id, too.</summary>
    public int orderId { get; private set; } = -1;

    /// <summary>The selected order. Null if none is selected, or if its slot is waiting for the next order.</summary>
    public Order? Order => Orderboard.InstanceReadonly.orders.At(orderId) is { IsCooldown: false } order ? order : null;

    /// <summary>Returns the index of an order that the player can complete, otherwise of any available order. -1 if there is none.</summary>
    public static int FindBest()
    {
        var orders = Orderboard.InstanceReadonly.orders;
        int ready = Array.FindIndex(orders, order => order is { IsCooldown: false, CanComplete: true });
        return ready >= 0 ? ready : Array.FindIndex(orders, order => order is { IsCooldown: false });
    }

    /// <summary>Selects an order. Analytics then count it as not seen yet, even if it was already selected.</summary>
    /// <param name="index">The index on the board, or -1 to select no order.</param>
    public void Select(int index)
    {
        orderId = index;
        _viewOrderTracked = false;
    }

    /// <summary>Reports to analytics that the player has seen the order. Does nothing if that was already reported since the order was selected.</summary>
    public void TrackView(Order order)
    {
        if (!_viewOrderTracked)
            AnalyticsEvent.ViewOrder(order).ClientTrack();
        _viewOrderTracked = true;
    }
}
