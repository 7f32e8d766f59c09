namespace Corvane;

/// <summary>An object of the town that is stored together with those on the farm.</summary>
public sealed class PlayerCityEntity : PlayerEntity;
