using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The desk in front of the bureau.</summary>
public sealed class BureauDeskEntityBehaviour : CityBuildingBehaviour;
