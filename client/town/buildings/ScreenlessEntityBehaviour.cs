namespace Corvane.Town;

/// <summary>A building that nothing can be done with.</summary>
public sealed class ScreenlessEntityBehaviour : CityBuildingBehaviour;
