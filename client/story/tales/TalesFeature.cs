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
        new HudPart(HudArea.Events, Order: 250, () => new TaleButton()),
        new HomeComponent(() => new GameSceneTales()),
        // Up to level 5, the tutorial only starts when the player opens the tales.
        new AutoTutorial(Order: 950, () => Inventory.InstanceReadonly.level > 5 ? TalesOpenTutorial.Start() : Task.CompletedTask),
        // A tale starts with a scenario. IsDemanding prevents quests from starting another one right after it.
        new AutoScreen(Order: 1000, () => GameSceneTales.Get() is { HasNextTale: true } tales ? tales.StartNextTale() : null) { IsDemanding = true },
        // Orders bring lamp oil, which the actions of a tale cost. NotEnoughStars is the message for players who lack lamp oil.
        new TownOrigin<OrderboardEntityBehaviour>(CityBuildingType.Orderboard)
        {
            Gives = stack => GameSceneTales.Get()?.IsActiveTaleCost(stack) == true, Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughStars,
        },
    ];
}
