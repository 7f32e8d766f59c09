using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Shell;

namespace Corvane.Spending;

/// <summary>Registers the counters for coins and diamonds, and the screen that sells land and other unique things.</summary>
public sealed class SpendingFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Purse, 50, () => new MoneyCount()),
        new HudPart(HudArea.Purse, 60, () => new CashCount()),
        new PreloadedScreen(typeof(BuySomethingScreen)),
    ];
}
