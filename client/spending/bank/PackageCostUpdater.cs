using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Shows the store's price for a product, and updates it when the store has loaded its prices.</summary>
sealed class PackageCostUpdater : Component
{
    /// <summary>The text while the price isn't known.</summary>
    const string Unknown = "???";

    string _productId = "", _price = Unknown;
    Action<string>? _show;

    public void SetPackage(string productId, Action<string> show)
    {
        (_productId, _show, _price) = (productId, show, Unknown);
        UpdateView();
    }

    /// <summary>Shows the price. If the store doesn't know it at the moment, the last known price stays.</summary>
    public void UpdateView()
    {
        _price = IAPManager.Instance.GetProduct(_productId)?.LocalizedPriceString ?? _price;
        _show?.Invoke(_price);
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.InitializeChanged>(_ => UpdateFromStore()));
        // During a purchase, the clicked button shows a message. Replace it with the price when the purchase has ended.
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.PurchaseChanged>(_ => UpdateFromStore()));
    }

    /// <summary>Shows the price, but only if the store is ready.</summary>
    /// <remarks>If the store couldn't start, a query for the price would start it again, and each further failure would cause the next query.</remarks>
    void UpdateFromStore()
    {
        if (IAPManager.Instance is { IsInitialized: true, IsPurchaseInProgress: false })
            UpdateView();
    }
}
