/*
 * Connects a platform's store to the purchase manager by translating calls and answers between the
 * two. Initialize must run first, because it sets the manager and starts the store, which answers
 * through OnStarted or OnStartFailed. InitiatePurchase then leads to OnPaid or OnNotPaid, which
 * pass the outcome to the manager. CompletePurchase finally closes the payment in the store, but
 * only if it is confirmed.
 */
using Corvane.Contracts;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Sells products in the store of the platform. Each payment stays open there until the server has given the product to the player.</summary>
public class ReleaseIAPProvider(IStoreService store) : IIAPProvider, IStoreListener
{
    readonly List<IProduct> _pendingProducts = [];
    public bool IsInitialized { get; private set; }

    public bool IsFailed { get; private set; }

    protected IIAPManager Manager { get; private set; } = null!;

    /// <summary>The payments that were open when the store started and haven't been checked since.</summary>
    public virtual IEnumerable<IProduct> PendingProducts => _pendingProducts;

    public virtual BillingPlatform Platform => AppVersion.Platform switch
    {
        AppPlatform.Android => BillingPlatform.Google,
        AppPlatform.iOS => BillingPlatform.Ios,
        _ => BillingPlatform.Fake,
    };

    public void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products)
    {
        Manager = manager;
        // While this is true, each product lookup in IAPManager starts the store again, so it must
        // be reset before the new attempt.
        IsFailed = false;
        var sold = new Dictionary<string, bool>();
        foreach (var product in products)
        {
            Add(product.platformPurchaseId);
            if (product is IDiscountPurchasable discounted)
                Add(discounted.basePlatformPurchaseId);

            // A product "a" with the base product "b" registers both IDs with its own
            // isConsumable. If an ID occurs twice, the first entry wins.
            void Add(string id)
            {
                if (id != "")
                    sold.TryAdd(id, product.isConsumable);
            }
        }
        // This comes last because a store can answer within the call, as ScriptedStore does.
        store.Start(sold, this);
    }

    public virtual IProduct? GetProduct(string id) => GetStoreProduct(id) is { } product ? new VornProduct(product) : null;

    /// <summary>
    /// Only products that this class has wrapped work here; another IProduct fails the cast.
    /// </summary>
    public virtual void InitiatePurchase(IProduct product) => store.Buy(((VornProduct)product).Product);

    public virtual void CompletePurchase(IProduct product, bool confirm)
    {
        // The payments are compared by ID, because OnPaid creates a new object for each message about a payment.
        _pendingProducts.RemoveAll(pending => pending.TransactionID == product.TransactionID);
        // Without confirmation, the payment leaves the list but stays open in the store, so the
        // next OnStarted can list it again.
        if (confirm)
            store.Confirm(product.TransactionID);
    }

    public void OnStarted()
    {
        (IsInitialized, IsFailed) = (true, false);
        _pendingProducts.Clear();
        _pendingProducts.AddRange(
            store.Products.Where(product => !string.IsNullOrWhiteSpace(product.TransactionId)).Select(product => new VornProduct(product)));
        Log.Info($"The store sells {store.Products.Count} products. Open payments: {_pendingProducts.Count}");
        EventManager.Instance.Dispatch(new IAPManager.InitializeChanged());
    }

    public void OnStartFailed(string reason)
    {
        IsFailed = true;
        Log.Error($"The store can't start: {reason}");
        EventManager.Instance.Dispatch(new IAPManager.InitializeChanged());
    }

    public void OnPaid(StoreProduct product)
    {
        Log.Info($"The player has paid for {product.Id}.");
        Manager.CompletePurchase(new VornProduct(product)).Forget();
    }

    public void OnNotPaid(StoreProduct product, StoreRefusal reason)
    {
        string message = $"The player hasn't paid for {product.Id}: {reason}";
        if (reason == StoreRefusal.Cancelled)
            Log.Info(message);
        else
            Log.Error(message);
        // The manager ignores an ID other than that of its current purchase.
        Manager.CancelPurchase(product.Id);
    }

    protected StoreProduct? GetStoreProduct(string id) => IsInitialized ? store.Products.FirstOrDefault(product => product.Id == id) : null;
}
