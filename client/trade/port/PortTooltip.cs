using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the port while the player has all items that one of the ships still requires, or while the port's tutorial is due.</summary>
public sealed class PortTooltip() : PinTooltip("ship1");
