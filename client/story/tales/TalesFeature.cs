using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Tales that people of the town tell, chapter by chapter.</summary>
public sealed class TalesFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HomeComponent(() => new GameSceneTales()),
        // Its first scene is a story of its own: no quest tells another one right after it.
        new AutoScreen(1000, () => GameSceneTales.Get() is { HasNextTale: true } tales ? tales.StartNextTale() : null) { IsEnough = true },
        // Tales are paid with what orders bring.
        new TownOrigin<OrderboardEntityBehaviour>(CityBuildingType.Orderboard)
        {
            Gives = stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true, Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughStars,
        },
    ];
}
