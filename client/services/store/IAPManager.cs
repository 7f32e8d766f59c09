using Corvane.Gui;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Sells products for real money, one at a time. An interrupted purchase continues after the next login.</summary>
/// <remarks>The player pays in the store, the server checks the receipt and gives the product, and then the purchase is confirmed to the store.</remarks>
public sealed class IAPManager : IIAPManager
{
    static readonly Lkey PaymentsNotAvaliable = "Payments are not available at the moment. Try again later.";

    static readonly PerRun<IAPManager> Run = new(() => new());

    readonly List<PurchaseResult> _purchaseResults = [];

    /// <summary>The IDs of payments that the server has checked in this run. They aren't checked again, so that the same error isn't repeated.</summary>
    readonly HashSet<string> _validated = [];

    IIAPProvider? _provider;
    Purchase? _activePurchase;

    /// <summary>The event that is dispatched when a purchase begins or ends.</summary>
    /// <param name="ProductId">The store's ID of the product, or null if the purchase has ended.</param>
    public readonly record struct PurchaseChanged(string? ProductId) : EventManager.IEvent;

    /// <summary>The event that is dispatched when the game switches to another store, and when the store has started or failed to start.</summary>
    public readonly record struct InitializeChanged : EventManager.IEvent;

    /// <summary>The event that is dispatched when the player has received a product after paying for it.</summary>
    public readonly record struct PurchaseComplete(IProduct Product, float USDCost) : EventManager.IEvent;

    public static IAPManager Instance => Run.Value;

    /// <summary>Whether the server leaves all payments open, as if it couldn't check them yet. Developers use this to test interrupted purchases.</summary>
    public static bool SimulateError { get; set; }

    public IIAPProvider? Provider => _provider;

    public bool IsInitialized => _provider is { IsInitialized: true };

    public bool IsPurchaseInProgress => _activePurchase != null;

    /// <summary>Whether a purchase is in progress, or the player hasn't seen the result of the last one yet.</summary>
    public bool IsWaitForPurchaseResult => IsPurchaseInProgress || _purchaseResults.Count > 0;

    /// <summary>Whether there are payments that the server hasn't checked yet.</summary>
    public bool AnyPendingProducts => Connection.Established && PendingProducts.Any();

    IEnumerable<IProduct> PendingProducts => _provider?.PendingProducts.Where(product => !_validated.Contains(product.TransactionID)) ?? [];

    /// <summary>Selects the store that the build uses. Called at each start of the game, after the login.</summary>
    public void Initialize() => InitializeProvider(AppVersion.App.PaymentStore == PaymentStore.Test ? new TestStoreProvider() : null);

    public void InitializeProvider(IIAPProvider? provider)
    {
        // The previous provider no longer answers, so its purchase would keep the screens locked.
        if (IsPurchaseInProgress)
            CancelPurchase();
        (_provider, SimulateError) = (provider, false);
        _purchaseResults.Clear();
        _provider?.Initialize(this, GameData.AllAsInterface<IPurchasable>().OfType<IPurchasable>());
        EventManager.Instance.Dispatch(new InitializeChanged());
    }

    /// <summary>Returns the product with its price in the store, or null if the store doesn't sell it.</summary>
    public IProduct? GetProduct(IPurchasable purchasable) => GetProduct(purchasable.platformPurchaseId);

    /// <param name="platformPurchaseId">The store's ID of the product.</param>
    /// <inheritdoc cref="GetProduct(IPurchasable)"/>
    public IProduct? GetProduct(string platformPurchaseId)
    {
        if (_provider is { IsInitialized: false, IsFailed: true } failed)
            InitializeProvider(failed);
        return _provider?.GetProduct(platformPurchaseId);
    }

    /// <summary>Waits until the current purchase has ended and the player has seen its result.</summary>
    public Task WaitForPurchase() => Task.WhenAll([.. _purchaseResults.Select(result => result.Presented), _activePurchase?.Ended ?? Task.CompletedTask]);

    /// <summary>Lets the player buy a product of the bank.</summary>
    /// <param name="id">The ID of the product, which must be an <see cref="IPurchasable"/>.</param>
    /// <param name="screen">The screen that sells the product. It closes when the purchase has succeeded or failed.</param>
    /// <param name="bank">The bank that the player has opened, for analytics.</param>
    public Task BuyProductId(ItemId id, UIScreen<PurchaseResult?>? screen, BankType bank) =>
        BuyProductId(new() { id = id, screen = screen, location = AnalyticsEvent.GetLocation(bank) });

    /// <summary>Starts a purchase, and shows its result later. The task doesn't wait for the result.</summary>
    public async Task BuyProductId(IAPData data)
    {
        if (!IsInitialized)
        {
            await MessageBoxPopup.ShowOk(PaymentsNotAvaliable);
            return;
        }
        if (BuyProductId(data.id, data.location, result => PurchaseScreens.ShowResult(result, data).Forget()) && _activePurchase is { } purchase)
            WaitForStore(purchase).Forget();
    }

    /// <summary>Starts a purchase. The caller has to show the result.</summary>
    /// <param name="id">The ID of the product, which must be an <see cref="IPurchasable"/>.</param>
    /// <param name="location">Where the player is, for analytics.</param>
    /// <param name="callback">Called with the result, or with null if the player has cancelled the purchase.</param>
    /// <returns>False if the player can't buy the product now, so that the callback won't be called.</returns>
    public bool BuyProductId(ItemId id, LocationType? location, Action<PurchaseResult?> callback)
    {
        if (!IsInitialized)
            return false;
        if (IsPurchaseInProgress)
        {
            Log.Warning($"{id} can't be bought during the purchase of {_activePurchase!.Product.ProductId}.");
            return false;
        }
        if (!Payments.InstanceReadonly.CanBuy(id)
            || GetProduct(GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!) is not { AvailableToPurchase: true } product)
        {
            Log.Error($"{id} can't be bought: the store doesn't sell it, or the player has reached its limit.");
            return false;
        }
        _activePurchase = new(product, location, callback);
        EventManager.Instance.Dispatch(new PurchaseChanged(product.ProductId));
        try
        {
            _provider!.InitiatePurchase(product);
        }
        catch
        {
            _activePurchase = null;
            EventManager.Instance.Dispatch(new PurchaseChanged(null));
            throw;
        }
        return true;
    }

    public async Task CompletePurchase(IProduct product)
    {
        // Stores sometimes report a payment twice, so check each one only once. If the check fails, it is repeated when the game starts again.
        if (!_validated.Add(product.TransactionID))
            return;
        var (run, provider, purchase) = (GameRun.Current, _provider!, IsActive(product) ? _activePurchase : null);
        purchase?.IsPaid = true;
        PurchaseScreens.CloseQuestion();
        var result = await PaymentCheck.Run(product, provider.Platform, purchase?.Location);
        // After a restart, the next login checks the payment again.
        if (run.IsOver)
            return;
        try
        {
            provider.CompletePurchase(product, confirm: !result.HasError);
        }
        finally
        {
            if (IsActive(product))
                EndPurchase(result);
            else if (!result.HasError)
                AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => PurchaseScreens.ShowResult(result, new())));
        }
        if (!result.HasError)
            EventManager.Instance.Dispatch(new PurchaseComplete(product, result.costUsd));
    }

    public void CancelPurchase(string productId)
    {
        if (_activePurchase?.Product.ProductId == productId)
            CancelPurchase();
    }

    /// <summary>Cancels the current purchase. If the player has paid nevertheless, the product is given later.</summary>
    public void CancelPurchase() => EndPurchase(null);

    /// <summary>Gives the player all products that were paid for but not received yet, one after the other.</summary>
    public async Task ValidatePendingPurchases()
    {
        var run = GameRun.Current;
        while (PendingProducts.FirstOrDefault() is { } product)
        {
            // If another purchase is in progress, wait until the player has seen its result.
            if (!IsPurchaseInProgress || IsActive(product))
            {
                _activePurchase ??= new(product, null, result => PurchaseScreens.ShowResult(result, new()).Forget());
                await CompletePurchase(product);
            }
            await WaitForPurchase();
            if (run.IsOver)
                return;
        }
    }

    /// <inheritdoc cref="PurchaseScreens.ShowRewards"/>
    internal static Task ShowSuccessBuyScreen(IReadOnlyList<ItemStack> rewards) => PurchaseScreens.ShowRewards(rewards);

    async Task WaitForStore(Purchase purchase)
    {
        if (await PurchaseScreens.WaitForStore(purchase))
            CancelPurchase();
    }

    /// <summary>Returns whether the player is buying this product now. The store can also report an older payment for another product.</summary>
    bool IsActive(IProduct product) => _activePurchase?.Product.ProductId == product.ProductId;

    void EndPurchase(PurchaseResult? result)
    {
        var purchase = _activePurchase;
        _activePurchase = null;
        if (purchase != null)
        {
            PurchaseScreens.CloseQuestion();
            Show(purchase, result).Forget();
        }
        // Dispatch this last, so that SellingScreens doesn't refresh a screen that closes after the purchase.
        EventManager.Instance.Dispatch(new PurchaseChanged(null));
    }

    async Task Show(Purchase purchase, PurchaseResult? result)
    {
        if (result != null)
            _purchaseResults.Add(result);
        try
        {
            await purchase.Decide(result);
        }
        finally
        {
            if (result != null)
                _purchaseResults.Remove(result);
            purchase.End();
        }
    }
}
