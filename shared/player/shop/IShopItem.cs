namespace Corvane;

/// <summary>Something on a shop card.</summary>
public interface IShopItem
{
    /// <summary>None for what isn't bought here.</summary>
    IEnumerable<ItemStack>? Cost { get; }

    /// <summary>How many a player may ever have.</summary>
    int Limit { get; }

    /// <summary>How many the player has.</summary>
    int Current { get; }

    /// <summary>How many the player may have now.</summary>
    int CurrentLimit { get; }

    Requirement? GetRequirement();

    /// <summary>The width of the card.</summary>
    float GetSize();
}

/// <summary>An entity on a shop card.</summary>
public interface IShopEntityItem
{
    PlayerEntityData? EntityData { get; }

    /// <summary>The player may place all copies that are on sale at once.</summary>
    bool HasSpawnAllAvailable { get; }

    bool UseCustomEntityPanel { get; }

    /// <summary>Of the picture on the card.</summary>
    float Scale { get; }
}
