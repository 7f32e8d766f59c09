namespace Corvane;

public enum FarmDogState
{
    DogLocked = 0,
    DogUnlocked = 1,
    DoghouseBuilt = 2,
    PremiumDoghouseBuilt = 3,
}
