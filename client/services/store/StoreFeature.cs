using Corvane.Shell;

namespace Corvane.Services;

/// <summary>What is bought for money.</summary>
public sealed class StoreFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LoginStep(100, () => IAPManager.Instance.Initialize()),
        // What was paid for comes before everything else.
        new AutoScreen(100, FinishPurchases) { OverScreens = true, DuringTutorials = true },
    ];

    static Task? FinishPurchases()
    {
        var store = IAPManager.Instance;
        return store.IsWaitForPurchaseResult ? store.WaitForPurchase() : store.AnyPendingProducts ? store.ValidatePendingPurchases() : null;
    }
}
