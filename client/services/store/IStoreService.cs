namespace Corvane.Services;

/// <summary>The store of a platform, in which players pay real money. It keeps each payment open until somebody says that the player has got what was paid for.</summary>
public interface IStoreService
{
    /// <summary>Empty until it has started.</summary>
    IReadOnlyList<StoreProduct> Products { get; }

    /// <summary>Looks up what is for sale.</summary>
    /// <param name="products">The store's names, and whether each can be bought any number of times.</param>
    /// <param name="listener">Hears how that ended, and then of each payment.</param>
    void Start(IReadOnlyDictionary<string, bool> products, IStoreListener listener);

    /// <summary>Asks the player for the money.</summary>
    void Buy(StoreProduct product);

    /// <summary>The player has got what was paid for.</summary>
    void Confirm(string transactionId);
}

public interface IStoreListener
{
    void OnStarted();

    void OnStartFailed(string reason);

    /// <summary>The player has paid, now or earlier. The payment stays open.</summary>
    void OnPaid(StoreProduct product);

    /// <summary>Nothing was paid.</summary>
    void OnNotPaid(StoreProduct product, StoreRefusal reason);
}

/// <summary>Why nothing was paid.</summary>
public enum StoreRefusal
{
    /// <summary>The player has changed their mind.</summary>
    Cancelled,

    /// <summary>An earlier payment for the same is still open.</summary>
    StillOpen,

    Declined,
}

/// <summary>As the store sells it.</summary>
public sealed class StoreProduct
{
    public required string Id { get; init; }
    public required string Title { get; init; }
    public required decimal Price { get; init; }

    /// <summary>Its ISO code.</summary>
    public required string Currency { get; init; }

    /// <summary>The price in the store's own words.</summary>
    public required string PriceText { get; init; }

    public bool IsAvailable { get; set; } = true;

    /// <summary>Of the payment that is open; null when there is none.</summary>
    public string? TransactionId { get; set; }

    public string? Receipt { get; set; }
}
