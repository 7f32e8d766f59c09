using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The market.</summary>
public sealed class MarketEntityBehaviour : CityBuildingBehaviour;
