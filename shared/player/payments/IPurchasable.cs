namespace Corvane;

/// <summary>A record that players can buy for real money in the platform's store.</summary>
public interface IPurchasable
{
    /// <summary>The product's id in the store.</summary>
    string platformPurchaseId { get; }

    /// <summary>Whether the product can be bought any number of times.</summary>
    bool isConsumable { get; }

    /// <summary>How many times a player can buy the product. Ignored if the product is consumable.</summary>
    int limit { get; }

    float paymentCostUsd { get; }

    /// <summary>Gives the purchased content to the current player.</summary>
    /// <returns>False if the product can't be bought now, so that nothing was given.</returns>
    bool Purchase();
}

/// <summary>A product that can be sold at a discount.</summary>
public interface IDiscountPurchasable : IPurchasable
{
    /// <summary>The store's id of the product whose full price is shown for comparison. Empty if there is no discount.</summary>
    string basePlatformPurchaseId { get; }
}
