using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>Over the order board, while one of its notes can be served.</summary>
public sealed class OrderboardTooltip() : PinTooltip("letter");
