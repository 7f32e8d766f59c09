using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The bureau, where plans are drawn.</summary>
public sealed class ArchitectureBureauEntityBehaviour : CityBuildingBehaviour;
