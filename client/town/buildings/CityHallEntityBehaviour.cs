namespace Corvane.Town;

/// <summary>The city hall, home of the player's profile.</summary>
public sealed class CityHallEntityBehaviour : CityBuildingBehaviour;
