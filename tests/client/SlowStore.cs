using Corvane.Contracts;

namespace Corvane.Client.Tests;

/// <summary>A store that answers only when a test says so: with yes or no, late, or twice.</summary>
sealed class SlowStore : IIAPProvider
{
    readonly List<IProduct> _paid = [];
    IIAPManager _manager = null!;
    Dictionary<string, IPurchasable> _products = [];
    Product? _asked;

    public bool IsInitialized => true;
    public bool IsFailed => false;
    public IEnumerable<IProduct> PendingProducts => _paid;
    public BillingPlatform Platform => BillingPlatform.Fake;

    /// <summary>The player has been asked for money.</summary>
    public bool IsAsked => _asked != null;

    /// <summary>So often money was taken.</summary>
    public int Payments { get; private set; }

    public void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products)
    {
        _manager = manager;
        _products = products.Where(product => product.platformPurchaseId != "").DistinctBy(product => product.platformPurchaseId).ToDictionary(product => product.platformPurchaseId);
    }

    public IProduct? GetProduct(string id) => _products.ContainsKey(id) ? new Product(id) : null;

    public void InitiatePurchase(IProduct product) => _asked = (Product)product;

    public void CompletePurchase(IProduct product, bool confirm)
    {
        if (confirm)
            _paid.Remove(product);
    }

    /// <summary>Takes the money, and tells of it so many times.</summary>
    public void Pay(int answers = 1)
    {
        var product = Take();
        Payments++;
        _paid.Add(product);
        for (int i = 0; i < answers; i++)
            _manager.CompletePurchase(product).Forget();
    }

    /// <summary>The card was refused, or the player has changed their mind.</summary>
    public void Refuse()
    {
        Take();
        _manager.CancelPurchase();
    }

    Product Take()
    {
        var product = _asked!;
        _asked = null;
        return product;
    }

    sealed record Product(string ProductId) : IProduct
    {
        public string TransactionID { get; } = Guid.NewGuid().ToString();
        public string Receipt => $"{{\"TransactionID\":\"{TransactionID}\"}}";
        public bool AvailableToPurchase => true;
        public float Price => 4.99f;
        public string Currency => "USD";
        public string LocalizedTitle => ProductId;
        public string LocalizedPriceString => "$4.99";
    }
}
