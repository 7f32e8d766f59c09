using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the port. Shown while the player has all items that a ship still needs, or while the port's tutorial is due.</summary>
public sealed class PortTooltip() : PinTooltip("ship1");
