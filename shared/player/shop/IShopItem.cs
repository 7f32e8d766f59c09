namespace Corvane;

/// <summary>An offer that the shop shows on a card.</summary>
public interface IShopItem
{
    /// <summary>The price of the next copy, or null if the player can't buy the object in the shop.</summary>
    IEnumerable<ItemStack>? Cost { get; }

    /// <summary>How many copies of the offered object a player can ever own.</summary>
    int Limit { get; }

    /// <summary>How many copies of the offered object are on the farm. Copies in storage don't count.</summary>
    int Current { get; }

    /// <summary>How many copies of the offered object the player can own at present.</summary>
    int CurrentLimit { get; }

    Requirement? GetRequirement();

    /// <summary>Returns a width that suits the offer's card. The shop's screen doesn't use it: its cards are equally wide.</summary>
    float GetSize();
}

/// <summary>An offer in the shop for an object that stands on the farm.</summary>
/// <remarks>All implementations are also an <see cref="IShopItem"/> and an <see cref="ITransactionItem"/>.</remarks>
public interface IShopEntityItem
{
    PlayerEntityData? EntityData { get; }

    /// <summary>Whether the player can place several copies one after the other, without returning to the shop.</summary>
    bool HasSpawnAllAvailable { get; }

    /// <summary>Whether the offer's card has a panel of its own instead of the requirement. Objects in storage don't need it.</summary>
    bool UseCustomEntityPanel { get; }

    /// <summary>The scale of the object's picture on the card.</summary>
    float Scale { get; }
}
