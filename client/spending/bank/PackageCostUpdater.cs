using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Tells what the store asks for a product, and follows when the store learns it.</summary>
sealed class PackageCostUpdater : Component
{
    /// <summary>While the store doesn't know it.</summary>
    const string Unknown = "???";

    string _productId = "", _price = Unknown;
    Action<string>? _show;

    /// <param name="productId">The store's name of it.</param>
    /// <param name="show">Gets the price.</param>
    public void SetPackage(string productId, Action<string> show)
    {
        (_productId, _show, _price) = (productId, show, Unknown);
        UpdateView();
    }

    /// <summary>What a store has once said holds until another one knows better.</summary>
    public void UpdateView()
    {
        _price = IAPManager.Instance.GetProduct(_productId)?.LocalizedPriceString ?? _price;
        _show?.Invoke(_price);
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.InitializeChanged>(_ => UpdateFromStore()));
        // A button that was clicked while something else was being bought still says that the store is busy.
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.PurchaseChanged>(_ => UpdateFromStore()));
    }

    /// <summary>A store that can't start is tried again whenever somebody asks for a price, so its failure mustn't lead to the next question.</summary>
    void UpdateFromStore()
    {
        if (IAPManager.Instance is { IsInitialized: true, IsPurchaseInProgress: false })
            UpdateView();
    }
}
