using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the order board while the player can complete an order.</summary>
public sealed class OrderboardTooltip() : PinTooltip("letter");
