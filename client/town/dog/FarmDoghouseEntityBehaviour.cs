namespace Corvane.Town;

/// <summary>The doghouse.</summary>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour;
