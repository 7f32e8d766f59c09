namespace Corvane.Services;

/// <summary>A simulated store for tests and for the developers' console. The caller decides when and how it answers. Unconfirmed payments are saved.</summary>
public sealed class ScriptedStore : IStoreService
{
    readonly List<StoreProduct> _products = [];
    IStoreListener _listener = null!;

    public IReadOnlyList<StoreProduct> Products => _products;

    /// <summary>The product for which the store is asking the player to pay, or null.</summary>
    public StoreProduct? Asked { get; private set; }

    /// <summary>The products that are paid for but not confirmed yet.</summary>
    public IEnumerable<StoreProduct> Unconfirmed => _products.Where(product => product.TransactionId != null);

    static Dictionary<string, string> Transactions => Storage.Get().Transactions;

    public void Start(IReadOnlyDictionary<string, bool> products, IStoreListener listener)
    {
        _listener = listener;
        _products.Clear();
        var prices = GameData.AllAsInterface<IPurchasable>().OfType<IPurchasable>()
            .ToLookup(product => product.platformPurchaseId, product => (decimal)product.paymentCostUsd);
        foreach (string id in products.Keys)
        {
            decimal price = prices[id].FirstOrDefault();
            var product = new StoreProduct { Id = id, Title = id, Price = price, Currency = "USD", PriceText = $"${price}" };
            if (Transactions.TryGetValue(id, out string? transaction))
                Open(product, transaction);
            _products.Add(product);
        }
        listener.OnStarted();
    }

    public void Buy(StoreProduct product)
    {
        if (product.TransactionId != null)
            _listener.OnNotPaid(product, StoreRefusal.PaymentUnconfirmed);
        else
            Asked = product;
    }

    /// <summary>Pays for the product without telling the game. <see cref="Report"/> does that, and can be called several times.</summary>
    public StoreProduct Pay()
    {
        var product = TakeAsked();
        Open(product, Guid.NewGuid().ToString());
        Transactions[product.Id] = product.TransactionId!;
        LocalStorage.Save();
        return product;
    }

    public void Report(StoreProduct product) => _listener.OnPaid(product);

    public void Refuse(StoreRefusal reason = StoreRefusal.Cancelled) => _listener.OnNotPaid(TakeAsked(), reason);

    public void Confirm(string transactionId)
    {
        if (_products.Find(product => product.TransactionId == transactionId) is not { } product)
            return;
        (product.TransactionId, product.Receipt) = (null, null);
        Transactions.Remove(product.Id);
        LocalStorage.Save();
    }

    StoreProduct TakeAsked()
    {
        var product = Asked ?? throw new InvalidOperationException("No purchase is in progress.");
        Asked = null;
        return product;
    }

    static void Open(StoreProduct product, string transaction) =>
        (product.TransactionId, product.Receipt) = (transaction, $$"""{"Store":"scripted","TransactionID":"{{transaction}}"}""");

    sealed class Storage : LocalStorage.LocalStorageData<ScriptedStore, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The IDs of the payments that the game hasn't confirmed yet, by product.</summary>
        public Dictionary<string, string> Transactions = [];
    }
}
