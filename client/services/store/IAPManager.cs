using Corvane.Network;

namespace Corvane.Services;

/// <summary>Sells products for real money. The player pays in a store, which is called the provider.</summary>
/// <remarks>This part selects the store and knows its products. The others contain the purchase, and what happens after a payment.</remarks>
public sealed partial class IAPManager : IIAPManager
{
    static readonly PerRun<IAPManager> Run = new(() => new());

    /// <summary>The event that is dispatched when the game switches to another store, and when the store has started or failed to start.</summary>
    public readonly record struct InitializeChanged : EventManager.IEvent;

    public static IAPManager Instance => Run.Value;

    public IIAPProvider? Provider { get; private set; }

    public bool IsInitialized => Provider is { IsInitialized: true };

    /// <summary>Selects the store that the build uses. Without a store, nothing can be bought. Called at each start of the game, after the login.</summary>
    public void Initialize() => InitializeProvider(AppVersion.App.PaymentStore == PaymentStore.Test ? new TestStoreProvider() : null);

    public void InitializeProvider(IIAPProvider? provider)
    {
        // The previous provider no longer answers, so its purchase would keep the screens locked.
        if (IsPurchaseInProgress)
            CancelPurchase();
        _purchaseResults.Clear();
        SimulateError = false;
        Provider = provider;
        // OfType leaves out null entries: records that an experiment has replaced with one that isn't an IPurchasable.
        Provider?.Initialize(this, GameData.AllAsInterface<IPurchasable>().OfType<IPurchasable>());
        EventManager.Instance.Dispatch(new InitializeChanged());
    }

    /// <summary>Returns the product with its price in the store, or null if the store doesn't sell it. If the store couldn't start, starts it again.</summary>
    public IProduct? GetProduct(IPurchasable purchasable) => GetProduct(purchasable.platformPurchaseId);

    /// <inheritdoc cref="GetProduct(IPurchasable)"/>
    public IProduct? GetProduct(string platformPurchaseId)
    {
        RepeatFailedStart();
        return Provider?.GetProduct(platformPurchaseId);
    }

    /// <summary>Starts the store again if it couldn't start. Its products are available when <see cref="IsInitialized"/> becomes true.</summary>
    void RepeatFailedStart()
    {
        if (Provider is { IsInitialized: false, IsFailed: true } failed)
            InitializeProvider(failed);
    }
}
