using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Story;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Registers the tales, which are branching stories about the town.</summary>
public sealed class TalesFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Events, 250, () => new TaleButton()),
        new HomeComponent(() => new GameSceneTales()),
        new AutoTutorial(950, () => Inventory.InstanceReadonly.level > 5 ? TalesOpenTutorial.Start() : Task.CompletedTask),
        // A tale starts with a scenario, so no quest should start another one right after it.
        new AutoScreen(1000, () => GameSceneTales.Get() is { HasNextTale: true } tales ? tales.StartNextTale() : null) { IsDemanding = true },
        // Orders bring the lamp oil that the actions of a tale cost.
        new TownOrigin<OrderboardEntityBehaviour>(CityBuildingType.Orderboard)
        {
            Gives = stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true, Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughStars,
        },
    ];
}
