/*
 * Lists what the sorting yard adds to the app. Lambdas wrap the button, the world component and
 * the event's behaviour, so reading the list creates none of them. Three origins lead to the same
 * building, each under another condition: the source of an item, a need for rubies, or a quest.
 */
using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Registers the sorting yard, its tile puzzle and the puzzle's event.</summary>
public sealed class BlastFeature : Feature
{
    /// <summary>
    /// Each read builds new parts. If the configuration has no ruby, the comparison in `Gives`
    /// yields null, which isn't true, so no stack matches.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LaunchStep(() => StackLooks.Add(StackType.BlastMoves, new BlastMovesLook())),
        new SignpostBoard(Order: 400, () => new BlastButton()),
        new TownOrigin<GarbageTruckEntityBehaviour>(CityBuildingType.GarbageTruck) { Source = ItemSource.Blast },
        new TownOrigin<GarbageTruckEntityBehaviour>(CityBuildingType.GarbageTruck)
        {
            Gives = stack => GlobalConfigs.Instance.items.ruby?.Equals(stack.specialItem) == true,
            Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughRuby,
        },
        // Quests don't show the building's name, so this origin needs no type of building.
        new TownOrigin<GarbageTruckEntityBehaviour> { Trigger = Quests.QuestTrigger.BlastLevelCompleted, Serves = step => step is EarnBlastMaterialsStep },
        new HomeComponent(() => new GameSceneBlast()),
        new PromoKind<BlastEventData>(data => new BlastEventPromoBehaviour(data)),
        new AutoTutorial(Order: 650, BlastTutorial.TryStart),
    ];
}
