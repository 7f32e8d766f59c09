namespace Corvane.Services;

/// <summary>Something that the platform's store sells.</summary>
public interface IProduct
{
    /// <summary>The store's name of it.</summary>
    string ProductId { get; }

    /// <summary>Proves the purchase to the server.</summary>
    string Receipt { get; }

    /// <summary>Names the purchase. The server gives nothing twice for the same one.</summary>
    string TransactionID { get; }

    bool AvailableToPurchase { get; }

    /// <summary>In the store's currency.</summary>
    float Price { get; }

    /// <summary>Its ISO code.</summary>
    string Currency { get; }

    string LocalizedTitle { get; }

    string LocalizedPriceString { get; }
}
