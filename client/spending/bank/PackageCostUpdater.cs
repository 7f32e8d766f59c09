using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Shows the store's price for a product, and updates it when the store has loaded its prices.</summary>
sealed class PackageCostUpdater : Component
{
    string _productId = "";
    string? _price;
    Action<string> _show = _ => { };

    /// <summary>Creates a button with the price of a product. During the purchase, the button asks the player to wait.</summary>
    /// <param name="productId">The product's ID in the store. <see cref="BankPackage.SetPackageCost"/> can change it later.</param>
    /// <param name="buy">Starts the purchase, or tells the player that it isn't possible. The task doesn't wait for the end of the purchase.</param>
    public static BlockButton CreateButton(string productId, float fontSize, Func<Task> buy)
    {
        var button = new BlockButton(Tone.Honey, "", 22) { FontSize = fontSize, IgnoresDoubleClicks = true };
        var cost = button.Object.Add(new PackageCostUpdater());
        cost.SetPackage(productId, price => button.Text = price);
        button.Clicked = () => cost.Buy(button, buy).Forget();
        return button;
    }

    /// <param name="show">Called immediately with the price, and whenever it may have changed.</param>
    public void SetPackage(string productId, Action<string> show)
    {
        _productId = productId;
        _show = show;
        _price = null;
        UpdateView();
    }

    /// <summary>Shows the price. If the store doesn't know it at the moment, the last known price stays.</summary>
    public void UpdateView()
    {
        _price = IAPManager.Instance.GetProduct(_productId)?.LocalizedPriceString ?? _price;
        _show(_price ?? "???");
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.InitializeChanged>(_ => UpdateWhenReady()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<IAPManager.PurchaseChanged>(_ => UpdateWhenReady()));
    }

    /// <summary>Shows the price, unless the store isn't ready or a purchase is in progress, during which the button shows a message.</summary>
    /// <remarks>If the store couldn't start, a query for the price would start it again, and each further failure would cause the next query.</remarks>
    void UpdateWhenReady()
    {
        if (IAPManager.Instance is { IsInitialized: true, IsPurchaseInProgress: false })
            UpdateView();
    }

    /// <summary>Replaces the price on the button by a message, until the purchase has ended or turns out to be impossible.</summary>
    async Task Buy(BlockButton button, Func<Task> buy)
    {
        button.Localized(BankPackage.InProcess);
        await buy();
        // Otherwise, PurchaseChanged brings the price back later.
        if (!IAPManager.Instance.IsPurchaseInProgress && !IsDestroyed)
            UpdateView();
    }
}
