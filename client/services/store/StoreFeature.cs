using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers purchases for real money.</summary>
public sealed class StoreFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LoginStep(100, () => IAPManager.Instance.Initialize()),
        // Unfinished purchases have the highest priority, because the player has already paid for them.
        new AutoScreen(100, FinishPurchases) { OverScreens = true, DuringTutorials = true },
    ];

    static Task? FinishPurchases()
    {
        var store = IAPManager.Instance;
        return store.IsWaitForPurchaseResult ? store.WaitForPurchase() : store.AnyPendingProducts ? store.ValidatePendingPurchases() : null;
    }
}
