using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A store in which real money buys things. It tells the <see cref="IIAPManager"/> how each purchase ended.</summary>
public interface IIAPProvider
{
    bool IsInitialized { get; }

    /// <summary>It couldn't start. It may be tried again.</summary>
    bool IsFailed { get; }

    /// <summary>What the player has paid for, and hasn't got yet.</summary>
    IEnumerable<IProduct> PendingProducts { get; }

    /// <summary>As the server knows it.</summary>
    BillingPlatform Platform { get; }

    /// <param name="manager">Who is told about purchases.</param>
    /// <param name="products">All that can be bought.</param>
    void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products);

    /// <summary>Null when it doesn't sell that.</summary>
    IProduct? GetProduct(string id);

    /// <summary>Lets the player pay.</summary>
    void InitiatePurchase(IProduct product);

    /// <param name="product">What was paid.</param>
    /// <param name="confirm">The player has got it. Otherwise it stays pending.</param>
    void CompletePurchase(IProduct product, bool confirm);
}

/// <summary>What a store tells.</summary>
public interface IIAPManager
{
    /// <summary>The player has paid.</summary>
    Task CompletePurchase(IProduct product);

    /// <summary>They have changed their mind, or the store couldn't take the money.</summary>
    /// <param name="productId">What they were asked to pay for.</param>
    void CancelPurchase(string productId);
}
