using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A store that sells products for real money. It reports the end of each purchase to the <see cref="IIAPManager"/>.</summary>
public interface IIAPProvider
{
    /// <summary>Whether the store has started. Always true for stores that needn't start.</summary>
    bool IsInitialized => true;

    /// <summary>Whether the store couldn't start. <see cref="Initialize"/> can then be called again.</summary>
    bool IsFailed => false;

    /// <summary>The products that the player has paid for but hasn't received yet.</summary>
    IEnumerable<IProduct> PendingProducts { get; }

    /// <summary>The type of the store, which tells the server how to check its receipts.</summary>
    BillingPlatform Platform { get; }

    /// <param name="manager">Receives the results of purchases.</param>
    /// <param name="products">Everything that the game sells for real money.</param>
    void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products);

    /// <summary>Returns the product with this store ID, or null if the store doesn't sell it.</summary>
    IProduct? GetProduct(string id);

    /// <summary>Asks the player to pay for a product.</summary>
    void InitiatePurchase(IProduct product);

    /// <summary>Called when the server has checked a payment.</summary>
    /// <param name="confirm">Whether the player has received the product. Otherwise the payment stays open.</param>
    void CompletePurchase(IProduct product, bool confirm);
}

/// <summary>Receives the results of purchases from a store.</summary>
public interface IIAPManager
{
    /// <summary>Called when the player has paid. Gives the product to the player.</summary>
    Task CompletePurchase(IProduct product);

    /// <summary>Called when the player has cancelled the purchase, or when the payment has failed.</summary>
    /// <param name="productId">The store's ID of the product.</param>
    void CancelPurchase(string productId);
}
