namespace Corvane.Town;

/// <summary>The house of the farm.</summary>
public sealed class FarmMainHouseBehaviour : CityBuildingBehaviour;
