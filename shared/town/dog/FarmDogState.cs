namespace Corvane;

/// <summary>What the player has of the farm dog so far. A premium doghouse can follow any other state.</summary>
public enum FarmDogState
{
    DogLocked = 0,
    DogUnlocked = 1,
    DoghouseBuilt = 2,
    PremiumDoghouseBuilt = 3,
}
