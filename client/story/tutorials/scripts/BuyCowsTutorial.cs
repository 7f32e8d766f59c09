using Corvane.Farm;
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Shows the player how to buy another cow. Starts when the player opens the screen of the cowshed.</summary>
public static class BuyCowsTutorial
{
    static readonly Lkey text_1 = "There's room for another cow, dear. Click the empty place, then buy her.";

    /// <summary>Whether the player can buy a cow, but hasn't bought one yet. While all cows are hungry, the player should feed them first.</summary>
    public static bool CanStart => !HasBoughtCow && !AreAllHungry && IsCowForSale;

    static ProductionBuildingData Cowshed => GlobalConfigs.Instance.entities.cowshed;
    static bool HasBoughtCow => Recipes.InstanceReadonly.AnySlotBought(Cowshed);
    static bool AreAllHungry => !Recipes.InstanceReadonly.AnyActiveSlot(Cowshed);

    /// <summary>Whether there is a cowshed, and the player's level is high enough for another cow.</summary>
    static bool IsCowForSale => GetCowshed()?.Recipes is { } production && production.data.SlotRequirements.Satisfied();

    public static AnimalsEntityBehaviour? GetCowshed() => GameScenePlayerMap.Get()?.GetEntity(Cowshed.itemId) as AnimalsEntityBehaviour;

    public static async Task Start(AnimalsScreen screen) =>
        await TutorialSystem.StartNow(TutorialId.BuyCows, () => Steps(screen), when: CanStart && screen.Entity.Data.Equals(Cowshed));

    static async Task Steps(AnimalsScreen screen)
    {
        await TutorialHelpers.WaitForScreen<AnimalsScreen>(active: true);
        var cowForSale = screen.GetSlotToBuy() ?? throw new AbortTutorialException("No slot to buy");
        // The player may have come for the milk. So any click has its usual effect and ends the tutorial. Closing the screen ends it, too.
        await TutorialSteps.Condition(() => !screen.opened)
            .FinishOnAnyTap(allow: true)
            .AllowUIObject(cowForSale, pivot: Pivot.middleRight)
            .AllowUIObject(screen, addArrow: false)
            .ShowText(text_1, GlobalConfigs.Instance.characters.lisa);
    }
}
