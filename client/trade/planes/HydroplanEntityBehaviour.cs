using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The pier of the hydroplanes.</summary>
public sealed class HydroplanEntityBehaviour : CityBuildingBehaviour;
