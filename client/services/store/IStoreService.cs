namespace Corvane.Services;

/// <summary>The store of a platform, such as a phone's. It keeps each payment open until the game confirms that the player has received the product.</summary>
public interface IStoreService
{
    /// <summary>The products that the store sells. Empty until the store has started.</summary>
    IReadOnlyList<StoreProduct> Products { get; }

    /// <summary>Starts the store and loads its products.</summary>
    /// <param name="products">The store's IDs of the products. The value tells whether a product can be bought any number of times.</param>
    /// <param name="listener">Notified about the start and about all payments.</param>
    void Start(IReadOnlyDictionary<string, bool> products, IStoreListener listener);

    /// <summary>Asks the player to pay for a product.</summary>
    void Buy(StoreProduct product);

    /// <summary>Closes a payment, because the player has received the product.</summary>
    void Confirm(string transactionId);
}

public interface IStoreListener
{
    void OnStarted();

    void OnStartFailed(string reason);

    /// <summary>Called when the player has paid, now or earlier. The payment stays open until the game confirms it.</summary>
    void OnPaid(StoreProduct product);

    /// <summary>Called when a purchase has ended without a payment.</summary>
    void OnNotPaid(StoreProduct product, StoreRefusal reason);
}

/// <summary>The reasons why a purchase can end without a payment.</summary>
public enum StoreRefusal
{
    Cancelled,

    /// <summary>The player has already paid for the product, and the game hasn't confirmed that payment yet.</summary>
    PaymentUnconfirmed,

    Declined,
}

/// <summary>A product of a platform's store. Includes the receipt if the player has paid for it but the game hasn't confirmed the payment yet.</summary>
public sealed class StoreProduct
{
    public required string Id { get; init; }
    public required string Title { get; init; }
    public required decimal Price { get; init; }

    /// <summary>The ISO code of the currency.</summary>
    public required string Currency { get; init; }

    /// <summary>The price with its currency, as the store writes it.</summary>
    public required string PriceText { get; init; }

    public bool IsAvailable { get; set; } = true;

    /// <summary>The ID of the payment that the game hasn't confirmed yet, or null if there is none.</summary>
    public string? TransactionId { get; set; }

    public string? Receipt { get; set; }
}
