using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the market, while there are goods that the player hasn't seen.</summary>
public sealed class MarketTooltip() : PinTooltip("market");
