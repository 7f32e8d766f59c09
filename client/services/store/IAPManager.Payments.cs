using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// After a payment, the server checks it and gives the product, and then the store gets a confirmation. If that is interrupted, the next login repeats it.
public sealed partial class IAPManager
{
    /// <summary>The IDs of the payments whose check has begun in this run. None is checked again, so that the same error isn't repeated.</summary>
    readonly HashSet<string> _validated = [];

    /// <summary>Whether the server leaves all payments open, as if it couldn't check them yet. Developers use this to test interrupted purchases.</summary>
    public static bool SimulateError { get; set; }

    /// <summary>Whether there are payments that the server hasn't checked yet.</summary>
    public bool AnyPendingProducts => Connection.Established && PendingProducts.Any();

    IEnumerable<IProduct> PendingProducts => Provider?.PendingProducts.Where(product => !_validated.Contains(product.TransactionID)) ?? [];

    /// <summary>Makes the server check a payment and give the product, and shows the result. Stores sometimes call this twice for one payment.</summary>
    public async Task CompletePurchase(IProduct product)
    {
        if (!_validated.Add(product.TransactionID))
            return;
        var run = GameRun.Current;
        var provider = Provider!;
        var purchase = IsBuying(product) ? _activePurchase : null;
        purchase?.IsPaid = true;
        PurchaseScreens.CloseQuestion();
        var result = await PaymentCheck.Run(product, provider.Platform, purchase?.Location);
        // After a restart, the next login checks the payment again.
        if (run.IsOver)
            return;
        // The player sees the result even if the store can't confirm the payment.
        using (new Finally(() => ShowResult(product, result)))
            provider.CompletePurchase(product, confirm: !result.HasError);
        if (!result.HasError)
            EventManager.Instance.Dispatch(new PurchaseComplete(product, result.costUsd));
    }

    /// <summary>Gives the player all products that were paid for but not received yet, one after the other.</summary>
    public async Task ValidatePendingPurchases()
    {
        var run = GameRun.Current;
        while (!run.IsOver && PendingProducts.FirstOrDefault() is { } product)
        {
            // If the player is buying another product, the payment waits for the end of that purchase.
            if (!IsPurchaseInProgress || IsBuying(product))
            {
                // The payment counts as a purchase in progress, so that the player can't buy anything else while the server checks it.
                _activePurchase ??= new(product, location: null, callback: result => PurchaseScreens.ShowResult(result, new IAPData()).Forget());
                await CompletePurchase(product);
            }
            await WaitForPurchase();
        }
    }

    void ShowResult(IProduct product, PurchaseResult result)
    {
        if (IsBuying(product))
            EndPurchase(result);
        // The player no longer waits for this product, so the rewards are shown when no other screen is open.
        else if (!result.HasError)
            AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => PurchaseScreens.ShowResult(result, new IAPData())));
    }

    /// <summary>Returns whether the player is buying a product now. Any payment for this product completes the purchase, even an older one.</summary>
    bool IsBuying(IProduct product) => _activePurchase?.Product.ProductId == product.ProductId;
}
