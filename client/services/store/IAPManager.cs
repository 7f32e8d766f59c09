using Corvane.Gui;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>
/// Buys things for real money, one at a time: the store takes the money, the server checks the receipt and gives the
/// goods, and only then the store counts the purchase as done. What was interrupted is made up for after the next login.
/// </summary>
public sealed class IAPManager : IIAPManager
{
    static readonly Lkey PaymentsNotAvaliable = "Payments are not available at the moment. Try again later.";

    static readonly PerRun<IAPManager> Run = new(() => new());

    readonly List<PurchaseResult> _purchaseResults = [];

    /// <summary>Sent to the server again after this login. Nobody shall be told of the same trouble over and over.</summary>
    readonly HashSet<string> _validated = [];

    IIAPProvider? _provider;
    Purchase? _activePurchase;

    /// <summary>A purchase began, or ended.</summary>
    /// <param name="ProductId">What is being bought; null when nothing is.</param>
    public readonly record struct PurchaseChanged(string? ProductId) : EventManager.IEvent;

    /// <summary>There is another store than before, or it has started, or it can't.</summary>
    public readonly record struct InitializeChanged : EventManager.IEvent;

    /// <summary>The player has paid for something and got it.</summary>
    public readonly record struct PurchaseComplete(IProduct Product, float USDCost) : EventManager.IEvent;

    public static IAPManager Instance => Run.Value;

    /// <summary>For developers: the server leaves all payments open, as if it couldn't check them yet.</summary>
    public static bool SimulateError { get; set; }

    public IIAPProvider? Provider => _provider;

    public bool IsInitialized => _provider is { IsInitialized: true };

    public bool IsPurchaseInProgress => _activePurchase != null;

    /// <summary>Something is being bought, or the player hasn't seen yet how it ended.</summary>
    public bool IsWaitForPurchaseResult => IsPurchaseInProgress || _purchaseResults.Count > 0;

    /// <summary>The player has paid for something and hasn't got it.</summary>
    public bool AnyPendingProducts => Connection.Established && PendingProducts.Any();

    IEnumerable<IProduct> PendingProducts => _provider?.PendingProducts.Where(product => !_validated.Contains(product.TransactionID)) ?? [];

    /// <summary>After each login.</summary>
    public void Initialize() => InitializeProvider(AppVersion.App.PaymentStore == PaymentStore.Test ? new TestStoreProvider() : null);

    public void InitializeProvider(IIAPProvider? provider)
    {
        // The old store's answer would come to nobody, and until then everything is locked.
        if (IsPurchaseInProgress)
            CancelPurchase();
        (_provider, SimulateError) = (provider, false);
        _purchaseResults.Clear();
        _provider?.Initialize(this, GameData.AllAsInterface<IPurchasable>().OfType<IPurchasable>());
        EventManager.Instance.Dispatch(new InitializeChanged());
    }

    /// <summary>As the store sells it; null when it doesn't.</summary>
    public IProduct? GetProduct(IPurchasable purchasable) => GetProduct(purchasable.platformPurchaseId);

    /// <param name="platformPurchaseId">The store's name of it.</param>
    /// <inheritdoc cref="GetProduct(IPurchasable)"/>
    public IProduct? GetProduct(string platformPurchaseId)
    {
        if (_provider is { IsInitialized: false, IsFailed: true } failed)
            InitializeProvider(failed);
        return _provider?.GetProduct(platformPurchaseId);
    }

    /// <summary>Ends when nothing is being bought and the player has seen how it ended.</summary>
    public Task WaitForPurchase() => Task.WhenAll([.. _purchaseResults.Select(result => result.Presented), _activePurchase?.Ended ?? Task.CompletedTask]);

    /// <summary>Sells something of the bank.</summary>
    /// <param name="id">An <see cref="IPurchasable"/>.</param>
    /// <param name="screen">Closes when that is paid or has failed.</param>
    /// <param name="bank">Where the player is.</param>
    public Task BuyProductId(ItemId id, UIScreen<PurchaseResult?>? screen, BankType bank) => BuyProductId(new() { id = id, screen = screen, location = AnalyticsEvent.GetLocation(bank) });

    /// <summary>Lets the player pay in the store, and shows them what they have got. Ends when the store is open.</summary>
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

    /// <param name="id">An <see cref="IPurchasable"/>.</param>
    /// <param name="location">Where the player is.</param>
    /// <param name="callback">Gets how it ended; null when the player has changed their mind.</param>
    /// <returns>False when it can't be bought now.</returns>
    public bool BuyProductId(ItemId id, LocationType? location, Action<PurchaseResult?> callback)
    {
        if (!IsInitialized)
            return false;
        if (IsPurchaseInProgress)
        {
            Log.Warning("Something else is being bought.");
            return false;
        }
        if (!Payments.InstanceReadonly.CanBuy(id) || GetProduct(GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!) is not { AvailableToPurchase: true } product)
        {
            Log.Error($"{id} can't be bought.");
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
        // Stores may report a payment twice. What fails now is tried again after the next login, not at once.
        if (!_validated.Add(product.TransactionID))
            return;
        var (run, provider, purchase) = (GameRun.Current, _provider!, IsActive(product) ? _activePurchase : null);
        if (purchase != null)
            purchase.IsPaid = true;
        PurchaseScreens.CloseQuestion();
        var result = await PaymentCheck.Run(product, provider.Platform, purchase?.Location);
        // The next login asks again.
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

    /// <summary>Whatever is being bought. If it is paid after all, the player gets it then.</summary>
    public void CancelPurchase() => EndPurchase(null);

    /// <summary>Gives the player what was paid for, but not given, one thing after the other.</summary>
    public async Task ValidatePendingPurchases()
    {
        var run = GameRun.Current;
        while (PendingProducts.FirstOrDefault() is { } product)
        {
            // Whoever is buying something else must hear how that ends.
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

    /// <summary>The store may tell of an older payment while something else is being bought.</summary>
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
        // Now the screen where it was bought is closing, unless the player has changed their mind.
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
