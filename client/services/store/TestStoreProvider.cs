/*
 * Sells products through a message box instead of a payment. Initialize must run first, as it sets
 * the catalogue and the manager that purchases report to. An accepted purchase is stored under its
 * transaction ID, then passed to the manager. It stays in PendingProducts, even after a restart,
 * until CompletePurchase confirms it.
 */
using System.Globalization;
using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A store for builds without a real one. It shows the real prices, but takes no money: a message box asks whether to buy the product.</summary>
public sealed class TestStoreProvider : IIAPProvider
{
    static readonly Lkey TestStore = "Test store";
    static readonly Lkey<LString, LString> Question = "'[0]' for [1]? This is a test store: nothing is charged.";

    /// <summary>
    /// Empty until Initialize, so before that GetProduct returns null and no purchase is listed as
    /// pending.
    /// </summary>
    Dictionary<string, IPurchasable> _products = [];
    IIAPManager _manager = null!;

    /// <summary>
    /// Reuses the saved transaction IDs, by which CompletePurchase finds the entries. Purchases
    /// whose product isn't in the catalogue are left out, but stay stored.
    /// </summary>
    public IEnumerable<IProduct> PendingProducts => [.. Storage.Player().Paid.Select(paid => CreateProduct(paid.Key, paid.Value)).OfType<IProduct>()];

    public BillingPlatform Platform => BillingPlatform.Fake;

    public void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products)
    {
        _manager = manager;
        // Products without a store ID can't be looked up. For a repeated ID the first product
        // wins, since ToDictionary would throw on a duplicate key.
        _products = products
            .Where(product => product.platformPurchaseId != "")
            .DistinctBy(product => product.platformPurchaseId)
            .ToDictionary(product => product.platformPurchaseId);
    }

    /// <summary>
    /// Each call creates a new transaction ID, so buying the same product twice gives two separate
    /// entries in Paid.
    /// </summary>
    public IProduct? GetProduct(string id) => CreateProduct(Guid.NewGuid().ToString(), id);

    public void InitiatePurchase(IProduct product) => Ask(product).Forget();

    public void CompletePurchase(IProduct product, bool confirm)
    {
        // Without confirmation, the entry remains and is listed as pending again.
        if (confirm)
            Storage.Player().Paid.Remove(product.TransactionID);
        LocalStorage.Save();
    }

    async Task Ask(IProduct product)
    {
        var answer = new CallbackAwaitable<MobileNative.ButtonCode>();
        var question = Question[(LString)product.LocalizedTitle, (LString)product.LocalizedPriceString];
        MobileNative.Confirm($"{TestStore}", $"{question}", $"{GlobalKeys.Buy}", $"{GlobalKeys.Cancel}", answer.Callback);
        bool isConfirmed = await answer == MobileNative.ButtonCode.Yes;
        if (!isConfirmed)
        {
            // Nothing has been stored yet, so only the manager has to be told.
            _manager.CancelPurchase(product.ProductId);
            return;
        }
        // The purchase is saved first, so that it can't get lost if the game ends now.
        Storage.Player().Paid[product.TransactionID] = product.ProductId;
        LocalStorage.Save();
        await _manager.CompletePurchase(product);
    }

    TestProduct? CreateProduct(string transaction, string id) => _products.TryGetValue(id, out var sold) ? new(sold, transaction) : null;

    sealed class Storage : LocalStorage.LocalStorageData<TestStoreProvider, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The products that the server hasn't confirmed yet, by the ID of the payment.</summary>
        public Dictionary<string, string> Paid = [];
    }

    sealed class TestProduct(IPurchasable sold, string transaction) : IProduct
    {
        public string ProductId => sold.platformPurchaseId;
        public string TransactionID => transaction;
        public string Receipt => $"{{\"Store\":\"test\",\"TransactionID\":\"{transaction}\"}}";
        public bool AvailableToPurchase => true;
        public float Price => sold.paymentCostUsd;
        public string Currency => "USD";
        public string LocalizedTitle => ((GameItem)sold).caption.ToString() ?? "";
        /// <summary>
        /// The invariant culture keeps the decimal point on every device: 4.5 becomes "$4.50".
        /// </summary>
        public string LocalizedPriceString => string.Create(CultureInfo.InvariantCulture, $"${sold.paymentCostUsd:0.00}");
    }
}
