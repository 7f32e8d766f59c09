namespace Corvane;

/// <summary>A configuration item that a platform's store sells.</summary>
public interface IPurchasable
{
    /// <summary>The store's name of the product.</summary>
    string platformPurchaseId { get; }

    /// <summary>It can be bought any number of times.</summary>
    bool isConsumable { get; }

    /// <summary>How often a product that isn't consumable can be bought.</summary>
    int limit { get; }

    float paymentCostUsd { get; }

    /// <summary>Gives the goods to the current player.</summary>
    /// <returns>False when it can't be bought now; then nothing is given.</returns>
    bool Purchase();
}

/// <summary>A product that is sold below its price.</summary>
public interface IDiscountPurchasable : IPurchasable
{
    /// <summary>The product that shows the full price.</summary>
    string basePlatformPurchaseId { get; }
}
