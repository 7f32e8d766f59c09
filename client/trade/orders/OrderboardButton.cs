using Corvane.Gui.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The board on the HUD's signpost that leads to the order board. It has a mark while the player can complete an order.</summary>
public sealed class OrderboardButton() : SignpostButton<OrderboardEntityBehaviour>(Orders, "sam", Color.Hex(0x7CC7BE))
{
    static readonly Lkey Orders = "Orders";

    protected override bool HasNews => Orderboard.InstanceReadonly.hasReadyOrder;
}
