namespace Corvane.Gui.Spending;

/// <summary>An item that the player needs. The missing amount can be bought.</summary>
public interface INeedItemResource
{
    /// <summary>The item with the whole amount that is needed.</summary>
    ItemStack Stack { get; }

    /// <summary>The amount that the player has, or the whole amount once it is bought. Null if only the missing amount is known.</summary>
    int? Owned { get; }

    /// <summary>The amount that the player lacks. Zero or negative if the player has enough, and 0 after a purchase.</summary>
    int Missing { get; }

    ItemStack MissingStack { get; }

    /// <summary>Whether the missing amount was bought, or is being bought. Callers set this only if they buy it without <see cref="Buy"/>.</summary>
    bool Bought { get; set; }

    /// <summary>Buys the missing amount for diamonds. The caller must have checked that the player has enough diamonds.</summary>
    Task Buy(LocationType? location);

    /// <summary>Returns the price of the missing amount, in diamonds.</summary>
    int GetCashCost();
}
