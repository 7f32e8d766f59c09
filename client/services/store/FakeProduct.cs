namespace Corvane.Services;

/// <summary>A product that is bought without a real store. Its receipt doesn't prove a payment.</summary>
public sealed class FakeProduct : IProduct
{
    public FakeProduct(string id) => (ProductId, LocalizedPriceString) = (id, $"${Price}");

    /// <summary>Creates a product with the title and the price of a real one.</summary>
    public FakeProduct(StoreProduct product) => (ProductId, AvailableToPurchase, Price, Currency, LocalizedTitle, LocalizedPriceString) =
        (product.Id, product.IsAvailable, (float)product.Price, product.Currency, product.Title, product.PriceText);

    public string ProductId { get; }
    public string TransactionID { get; } = Guid.NewGuid().ToString();
    public string Receipt => $$"""{"Store":"fake","TransactionID":"{{TransactionID}}","Payload":"{ \"this\" : \"is a fake receipt\" }"}""";
    public bool AvailableToPurchase { get; } = true;
    public float Price { get; } = .01f;
    public string Currency { get; } = "USD";
    public string LocalizedTitle { get; } = "Fake";
    public string LocalizedPriceString { get; }
}
