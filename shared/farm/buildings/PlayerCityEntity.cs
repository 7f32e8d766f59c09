namespace Corvane;

/// <summary>An object that the player has placed in the town. It is stored in the same module as the objects on the farm.</summary>
public sealed class PlayerCityEntity : PlayerEntity;
