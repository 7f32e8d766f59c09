using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The port with its ships.</summary>
public sealed class PortEntityBehaviour : CityBuildingBehaviour;
