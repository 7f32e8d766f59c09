using Corvane.Gui.Town;
using Corvane.Gui.Trade;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Orders, the port and the bureau.</summary>
public sealed class TradeFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new SignpostBoard(100, () => new OrderboardButton()),
        new SignpostBoard(200, () => new CargoportButton()),
        new SignpostBoard(300, () => new BureauOrderButton()),
        new HomeComponent(() => new GameSceneBureau()),
    ];
}
