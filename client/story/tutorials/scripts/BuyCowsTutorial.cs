using Corvane.Farm;
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Shows the player how to buy another cow. Starts on the screen of the cowshed.</summary>
public static class BuyCowsTutorial
{
    static readonly Lkey text_1 = "There's room for another cow, dear. Click the empty place, then buy her.";

    static ProductionBuildingData Cowshed => GlobalConfigs.Instance.entities.cowshed;

    /// <summary>Whether the player can buy a cow for the first time, and at least one of the free cows isn't hungry.</summary>
    public static bool CanStart => !Recipes.InstanceReadonly.AnySlotBought(Cowshed) && Recipes.InstanceReadonly.AnyActiveSlot(Cowshed)
        && GetCowshed()?.Recipes is { } host && host.data.SlotRequirements.Satisfied();

    public static AnimalsEntityBehaviour? GetCowshed() => GameScenePlayerMap.Get()?.GetEntity(Cowshed.itemId) as AnimalsEntityBehaviour;

    public static async Task Start(AnimalsScreen screen) =>
        await TutorialSystem.StartNow(TutorialId.BuyCows, () => Steps(screen), when: CanStart && screen.Entity.Data.Equals(Cowshed));

    static async Task Steps(AnimalsScreen screen)
    {
        await TutorialHelpers.WaitForScreen<AnimalsScreen>(active: true);
        var slot = screen.GetSlotToBuy() ?? throw new AbortTutorialException("No slot to buy");
        // A click on something else, such as the milk that is ready on this screen, ends the tutorial and still has its usual effect.
        await TutorialSteps.Condition(() => !screen.opened)
            .FinishOnAnyTap(allow: true)
            .AllowUIObject(slot, pivot: Pivot.middleRight)
            .AllowUIObject(screen, addArrow: false)
            .ShowText(text_1, GlobalConfigs.Instance.characters.lisa);
    }
}
