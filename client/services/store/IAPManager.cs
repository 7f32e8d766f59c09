using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;
using System.Globalization;

namespace Corvane.Services;

/// <summary>
/// Buys things for real money, one at a time: the store takes the money, the server checks the receipt and gives the
/// goods, and only then the store counts the purchase as done. What was interrupted is made up for after the next login.
/// </summary>
public sealed class IAPManager : IIAPManager
{
    /// <summary>Seconds until a payment that isn't checked yet is asked about once more.</summary>
    const float RetryDelay = 6;

    /// <summary>Seconds that a silent store may keep the player from everything else.</summary>
    const float Patience = 20;

    static readonly Lkey UnknownError = "The purchase could not be checked. It will be tried again.";
    static readonly Lkey Delivered = "Your purchase is here";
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
    /// <param name="screen">Closes when it is decided.</param>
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
        if (BuyProductId(data.id, data.location, result => Present(result, data).Forget()) && _activePurchase is { } purchase)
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
        if (IsActive(product))
            _activePurchase!.IsPaid = true;
        CloseQuestion();
        var provider = _provider!;
        var result = new PurchaseResult(UnknownError, []);
        try
        {
            result = await Apply(product, provider.Platform);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        try
        {
            provider.CompletePurchase(product, confirm: !result.HasError);
        }
        finally
        {
            if (IsActive(product))
                EndPurchase(result);
            else if (!result.HasError)
                AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => Present(result, new())));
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
                _activePurchase ??= new(product, null, result => Present(result, new()).Forget());
                await CompletePurchase(product);
            }
            await WaitForPurchase();
            if (run.IsOver)
                return;
        }
    }

    /// <summary>Nothing else can be done until the store has answered. Those that stay silent let the player give up.</summary>
    async Task WaitForStore(Purchase purchase)
    {
        var run = GameRun.Current;
        while (true)
        {
            purchase.Screens = ScreenController.LockScreen();
            do
                await Patience;
            while (MobileNative.IsAsking);
            if (run.IsOver || purchase != _activePurchase || purchase.IsPaid)
                return;
            purchase.Screens.Dispose();
            bool givesUp = await ScreenController.Screen<ApprovePurchaseCancelScreen>().Show().WaitForResult<ApprovePurchaseCancelScreen, bool>();
            if (run.IsOver || purchase != _activePurchase)
                return;
            if (givesUp && !purchase.IsPaid)
            {
                CancelPurchase();
                return;
            }
        }
    }

    static void CloseQuestion() => ScreenController.Instance.PopScreen<ApprovePurchaseCancelScreen>().Forget();

    /// <summary>The server checks the receipt and gives the goods.</summary>
    async Task<PurchaseResult> Apply(IProduct product, Contracts.BillingPlatform platform)
    {
        for (int tries = 0; ; tries++)
        {
            var response = await new Payments.ApplyPayment
            {
                platform = (int)platform,
                price = product.Price,
                currency = product.Currency,
                receipt = product.Receipt,
                productId = product.ProductId,
                country = RegionInfo.CurrentRegion.TwoLetterISORegionName,
                location = IsActive(product) ? _activePurchase?.Location?.ToString() : null,
                transactionId = product.TransactionID,
                appsflyerId = AppsFlyerWrapper.AppsFlyer,
                simulateError = SimulateError,
            };
            if (response.status == (int)Contracts.PaymentStatus.Created)
            {
                if (tries > 0)
                    return new(Payments.PaymentProcessing, []);
                await RetryDelay;
                continue;
            }
            if (!string.IsNullOrEmpty(response.error))
            {
                // What the server says is for those who read logs.
                Log.Error($"{product.ProductId} was paid, but not given: {response.error}");
                return new(Payments.PaymentError, []);
            }
            // The game had ended, or the answer was lost, before the player could see it. What it was, only the store still knows.
            return new(response) { News = response.status == (int)Contracts.PaymentStatus.Completed ? (LString)product.LocalizedTitle : null };
        }
    }

    /// <summary>The store may tell of an older payment while something else is being bought.</summary>
    bool IsActive(IProduct product) => _activePurchase?.Product.ProductId == product.ProductId;

    void EndPurchase(PurchaseResult? result)
    {
        var purchase = _activePurchase;
        _activePurchase = null;
        EventManager.Instance.Dispatch(new PurchaseChanged(null));
        if (purchase == null)
            return;
        purchase.Screens?.Dispose();
        CloseQuestion();
        Hand(purchase, result).Forget();
    }

    async Task Hand(Purchase purchase, PurchaseResult? result)
    {
        if (result != null)
            _purchaseResults.Add(result);
        try
        {
            purchase.Callback(result);
            if (result != null)
                await result.Presented;
        }
        finally
        {
            if (result != null)
                _purchaseResults.Remove(result);
            purchase.End();
        }
    }

    static async Task Present(PurchaseResult? result, IAPData data)
    {
        try
        {
            data.screen?.CloseWithResult(result);
            if (result == null)
                return;
            if (result.error is { } error)
            {
                await MessageBoxPopup.ShowOk(error);
                data.onFail?.Invoke(result);
                return;
            }
            data.onSuccess?.Invoke(result);
            if (result.News is { } news)
                await MessageBoxPopup.ShowOk(news, title: Delivered);
            else if (data.showRewardWindow)
                await (data.showRewards ?? ShowSuccessBuyScreen)(result.rewards);
        }
        finally
        {
            result?.SetPresented();
        }
    }

    /// <summary>Then it all flies to its counters.</summary>
    internal static async Task ShowSuccessBuyScreen(IReadOnlyList<ItemStack> rewards)
    {
        if (rewards.Count == 0)
            return;
        // Counters rise when it arrives there, not before.
        using (new FakeStack([.. rewards]).Fly())
            await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (WorldController.Instance is not { } world)
            return;
        DropSystem.Drop(rewards, world.CameraController.WorldFocus);
        await DropSystem.GetDropTime(rewards.Count);
    }

    /// <summary>The one that is under way.</summary>
    sealed class Purchase(IProduct product, LocationType? location, Action<PurchaseResult?> callback)
    {
        readonly TaskCompletionSource _ended = new();

        public IProduct Product => product;
        public LocationType? Location => location;
        public Action<PurchaseResult?> Callback => callback;
        public Task Ended => _ended.Task;

        /// <summary>The store has its money.</summary>
        public bool IsPaid { get; set; }

        /// <summary>Keeps the player from everything else.</summary>
        public LockInstance? Screens { get; set; }

        public void End() => _ended.TrySetResult();
    }
}
