using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the port, while the player has all that one of its ships still wants.</summary>
public sealed class PortTooltip() : PinTooltip("ship1");
