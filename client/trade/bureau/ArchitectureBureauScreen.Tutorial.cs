using Corvane.Story;

namespace Corvane.Gui.Trade;

// Shows players where to get golden compasses.
public sealed partial class ArchitectureBureauScreen
{
    /// <summary>Returns the card of the first chest that costs golden compasses, or null.</summary>
    public BureauItemView? GetChestForGoldCompass() => ChestCards.FirstOrDefault(card => IsGoldCompass(card.Chest.cost));

    /// <summary>Opens the bureau, and points at the chests that can give the player golden compasses.</summary>
    public static async Task ShowGoldCompassTutorial()
    {
        var screen = await ScreenController.LeaveFor(() => ScreenController.Screen<ArchitectureBureauScreen>().Show());
        await TutorialSystem.Start(screen.NotEnoughGoldCompassTutorial);
    }

    async Task NotEnoughGoldCompassTutorial()
    {
        // Some chests give a golden compass instead of a decoration that the player already has.
        var cards = ChestCards.Where(card => card.Chest.RarityKeys.Select(ArchitectureBureauData.Instance.GetExchange).Any(IsGoldCompass)).ToArray();
        if (cards.Length == 0)
            return;
        var step = TutorialSteps.AnyTap(allow: true);
        foreach (var card in cards)
            step = step.AddArrow(card.BuyChestButton.Object);
        await step;
    }

    static bool IsGoldCompass(ItemStack stack) => ArchitectureBureauData.Instance.goldCompass.Equals(stack.specialItem);
}
