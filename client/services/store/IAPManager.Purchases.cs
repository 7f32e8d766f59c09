using Corvane.Gui;

namespace Corvane.Services;

// The purchase of a product, from the player's click to the result. Only one can be in progress.
public sealed partial class IAPManager
{
    static readonly Lkey PaymentsNotAvaliable = "Payments are not available at the moment. Try again later.";

    readonly List<PurchaseResult> _purchaseResults = [];

    Purchase? _activePurchase;

    /// <summary>The event that is dispatched when a purchase begins, with the store's ID of the product, and when it ends, with null.</summary>
    public readonly record struct PurchaseChanged(string? ProductId) : EventManager.IEvent;

    /// <summary>The event that is dispatched when the player has received a product after paying for it.</summary>
    public readonly record struct PurchaseComplete(IProduct Product, float USDCost) : EventManager.IEvent;

    public bool IsPurchaseInProgress => _activePurchase != null;

    /// <summary>Whether a purchase is in progress, or the player hasn't seen the result of the last one yet.</summary>
    public bool IsWaitForPurchaseResult => IsPurchaseInProgress || _purchaseResults.Count > 0;

    /// <summary>Waits until the current purchase has ended and the player has seen its result.</summary>
    public Task WaitForPurchase() => Task.WhenAll([.. _purchaseResults.Select(result => result.Presented), _activePurchase?.Ended ?? Task.CompletedTask]);

    /// <summary>Starts the purchase of a product of the bank, and shows its result later. Other screens use the method with <see cref="IAPData"/>.</summary>
    /// <param name="screen">The screen that sells the product. It closes if the player has paid.</param>
    public Task BuyProductId(ItemId id, UIScreen<PurchaseResult?>? screen, BankType bank) =>
        BuyProductId(new() { id = id, screen = screen, location = AnalyticsEvent.GetLocation(bank) });

    /// <summary>Starts the purchase of any product, and shows its result later. The task doesn't wait for the result.</summary>
    public async Task BuyProductId(IAPData data)
    {
        if (!IsInitialized)
        {
            await MessageBoxPopup.ShowOk(PaymentsNotAvaliable);
            return;
        }
        bool hasStarted = BuyProductId(data.id, data.location, result => PurchaseScreens.ShowResult(result, data).Forget());
        // The store can refuse the purchase immediately, and then it has already ended.
        if (hasStarted && _activePurchase is { } purchase)
            PurchaseScreens.WaitForStore(purchase, CancelPurchase).Forget();
    }

    /// <summary>Starts a purchase without showing anything. The other methods use this one, and show the result that it passes to their callback.</summary>
    /// <param name="id">The ID of the product, which must be an <see cref="IPurchasable"/>.</param>
    /// <param name="location">Where the player is, for analytics.</param>
    /// <param name="callback">Receives the result, or null if the purchase was cancelled or declined.</param>
    /// <returns>False if the player can't buy the product now, so that the callback won't be called.</returns>
    public bool BuyProductId(ItemId id, LocationType? location, Action<PurchaseResult?> callback)
    {
        if (!IsInitialized)
            return false;
        if (_activePurchase is { } other)
        {
            Log.Warning($"{id} can't be bought during the purchase of {other.Product.ProductId}.");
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
            Provider!.InitiatePurchase(product);
        }
        catch
        {
            // The caller gets the exception, so the callback isn't called.
            _activePurchase = null;
            EventManager.Instance.Dispatch(new PurchaseChanged(null));
            throw;
        }
        return true;
    }

    public void CancelPurchase(string productId)
    {
        if (_activePurchase?.Product.ProductId == productId)
            CancelPurchase();
    }

    /// <summary>Cancels the current purchase. If the player has paid nevertheless, the product is given later.</summary>
    public void CancelPurchase() => EndPurchase(null);

    /// <inheritdoc cref="PurchaseScreens.ShowRewards"/>
    internal static Task ShowSuccessBuyScreen(IReadOnlyList<ItemStack> rewards) => PurchaseScreens.ShowRewards(rewards);

    /// <summary>Ends the current purchase, if there is one. The result is null if the purchase was cancelled or declined.</summary>
    void EndPurchase(PurchaseResult? result)
    {
        if (Utils.Take(ref _activePurchase) is { } purchase)
        {
            PurchaseScreens.CloseQuestion();
            Deliver(result, purchase).Forget();
        }
        // Dispatch this last, so that SellingScreens doesn't refresh a screen that closes after the purchase. Without a purchase, it only refreshes screens.
        EventManager.Instance.Dispatch(new PurchaseChanged(null));
    }

    /// <summary>Passes the result to the code that has started the purchase, and waits until the player has seen it.</summary>
    async Task Deliver(PurchaseResult? result, Purchase purchase)
    {
        using var end = new Finally(purchase.End);
        using var seen = new Finally(() => _purchaseResults.RemoveAll(shown => shown == result));
        if (result != null)
            _purchaseResults.Add(result);
        await purchase.Decide(result);
    }
}
