namespace Corvane;

/// <summary>A building of the city that is seen from the farm.</summary>
public sealed class PlayerCityEntity : PlayerEntity;
