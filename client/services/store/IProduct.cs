namespace Corvane.Services;

/// <summary>A product of a store, with its price and the last payment for it.</summary>
public interface IProduct
{
    /// <summary>The store's ID of the product.</summary>
    string ProductId { get; }

    /// <summary>The proof of payment, which the server checks.</summary>
    string Receipt { get; }

    /// <summary>The ID of the payment. The server gives a product only once for each ID.</summary>
    string TransactionID { get; }

    bool AvailableToPurchase { get; }

    /// <summary>The price in the currency of the store.</summary>
    float Price { get; }

    /// <summary>The ISO code of the store's currency.</summary>
    string Currency { get; }

    string LocalizedTitle { get; }

    string LocalizedPriceString { get; }
}
