using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Shows the store's price for a product, and updates it when the store has loaded its prices.</summary>
sealed class PackageCostUpdater : Component
{
    string _productId = "";
    string? _price;
    Action<string>? _show;

    /// <summary>Creates a button with the price of a product. During the purchase, the button asks the player to wait.</summary>
    /// <param name="productId">The product's ID in the store. <see cref="BankPackage.SetPackageCost"/> can change it later.</param>
    /// <param name="buy">Starts the purchase, or tells the player that it isn't possible. The task doesn't wait for the end of the purchase.</param>
    public static BlockButton CreateButton(string productId, float fontSize, Func<Task> buy)
    {
        var button = new BlockButton(Tone.Honey, "", 22) { FontSize = fontSize, IgnoresDoubleClicks = true };
        var cost = button.Object.Add(new PackageCostUpdater());
        cost.SetPackage(productId, price => button.Text = price);
        button.Clicked = () => Buy().Forget();
        return button;

        async Task Buy()
        {
            button.Localized(BankPackage.InProcess);
            await buy();
            // If the purchase has started, OnEnable has subscribed to its end, when the price returns.
            if (!IAPManager.Instance.IsPurchaseInProgress && !cost.IsDestroyed)
                cost.UpdateView();
        }
    }

    public void SetPackage(string productId, Action<string> show)
    {
        (_productId, _show, _price) = (productId, show, null);
        UpdateView();
    }

    /// <summary>Shows the price. If the store doesn't know it at the moment, the last known price stays.</summary>
    public void UpdateView()
    {
        _price = IAPManager.Instance.GetProduct(_productId)?.LocalizedPriceString ?? _price;
        _show?.Invoke(_price ?? "???");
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
