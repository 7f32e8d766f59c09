using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// What follows a payment: the server checks it and gives the product, and then the payment is confirmed to the store. Interrupted ones continue after a login.
public sealed partial class IAPManager
{
    /// <summary>The IDs of payments that the server has checked in this run. They aren't checked again, so that the same error isn't repeated.</summary>
    readonly HashSet<string> _validated = [];

    /// <summary>Whether the server leaves all payments open, as if it couldn't check them yet. Developers use this to test interrupted purchases.</summary>
    public static bool SimulateError { get; set; }

    /// <summary>Whether there are payments that the server hasn't checked yet.</summary>
    public bool AnyPendingProducts => Connection.Established && PendingProducts.Any();

    IEnumerable<IProduct> PendingProducts => _provider?.PendingProducts.Where(product => !_validated.Contains(product.TransactionID)) ?? [];

    public async Task CompletePurchase(IProduct product)
    {
        // Stores sometimes report a payment twice, so check each one only once. If the check fails, it is repeated when the game starts again.
        if (!_validated.Add(product.TransactionID))
            return;
        var run = GameRun.Current;
        var provider = _provider!;
        var purchase = IsActive(product) ? _activePurchase : null;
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
            // The player no longer waits for this product, so the rewards are shown when no other screen is open.
            else if (!result.HasError)
                AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => PurchaseScreens.ShowResult(result, new())));
        }
        if (!result.HasError)
            EventManager.Instance.Dispatch(new PurchaseComplete(product, result.costUsd));
    }

    /// <summary>Gives the player all products that were paid for but not received yet, one after the other.</summary>
    public async Task ValidatePendingPurchases()
    {
        var run = GameRun.Current;
        while (!run.IsOver && PendingProducts.FirstOrDefault() is { } product)
        {
            _activePurchase ??= new(product, null, result => PurchaseScreens.ShowResult(result, new()).Forget());
            // If another purchase is in progress, this payment is checked in the next round.
            if (IsActive(product))
                await CompletePurchase(product);
            await WaitForPurchase();
        }
    }

    /// <summary>Returns whether the player is buying this product now. The store can also report an older payment for another product.</summary>
    bool IsActive(IProduct product) => _activePurchase?.Product.ProductId == product.ProductId;
}
