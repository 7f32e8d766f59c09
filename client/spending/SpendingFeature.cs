using Corvane.Gui.Shell;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

/// <summary>Registers the counters for coins and diamonds.</summary>
public sealed class SpendingFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Purse, 50, () => new MoneyCount()),
        new HudPart(HudArea.Purse, 60, () => new CashCount()),
    ];
}
