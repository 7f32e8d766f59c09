namespace Corvane.Town;

/// <summary>The academy.</summary>
public sealed class AcademyEntityBehaviour : CityBuildingBehaviour;
