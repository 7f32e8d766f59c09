using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The way to the order board, marked when an order can be served.</summary>
public sealed class OrderboardButton() : PlaceButton<OrderboardEntityBehaviour>(Orders, "sam", Color.Hex(0x7CC7BE))
{
    static readonly Lkey Orders = "Orders";

    protected override bool HasNews => Orderboard.InstanceReadonly.hasReadyOrder;
}
