namespace Corvane.Services;

/// <summary>A store without money, for trying purchases out: somebody else says when it answers, and how. Its open payments outlive the game.</summary>
public sealed class ScriptedStore : IStoreService
{
    readonly List<StoreProduct> _products = [];
    IStoreListener _listener = null!;

    public IReadOnlyList<StoreProduct> Products => _products;

    /// <summary>The player is being asked for the money.</summary>
    public StoreProduct? Asked { get; private set; }

    /// <summary>Paid, and not confirmed yet.</summary>
    public IEnumerable<StoreProduct> Unconfirmed => _products.Where(product => product.TransactionId != null);

    static Dictionary<string, string> Transactions => Storage.Get().Transactions;

    public void Start(IReadOnlyDictionary<string, bool> products, IStoreListener listener)
    {
        _listener = listener;
        _products.Clear();
        var prices = GameData.AllAsInterface<IPurchasable>().OfType<IPurchasable>().ToLookup(product => product.platformPurchaseId, product => (decimal)product.paymentCostUsd);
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
            _listener.OnNotPaid(product, StoreRefusal.StillOpen);
        else
            Asked = product;
    }

    /// <summary>Takes the money. The game hears of it by <see cref="Report"/>, whenever and as often as that is called.</summary>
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
        var product = Asked ?? throw new InvalidOperationException("Nobody is buying anything");
        Asked = null;
        return product;
    }

    static void Open(StoreProduct product, string transaction) =>
        (product.TransactionId, product.Receipt) = (transaction, $$"""{"Store":"scripted","TransactionID":"{{transaction}}"}""");

    sealed class Storage : LocalStorage.LocalStorageData<ScriptedStore, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Open payments by the products.</summary>
        public Dictionary<string, string> Transactions = [];
    }
}
