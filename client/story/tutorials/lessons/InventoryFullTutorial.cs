/*
 * Waits until the InventoryUpgradeScreen is active, and then explains in two texts how the barn
 * can be made bigger.
 */
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>What to do when the barn is full.</summary>
public static class InventoryFullTutorial
{
    static readonly Lkey text_1 = "The barn is full, I had to leave by the window. Let's make it bigger.";
    static readonly Lkey text_2 = "That takes materials. Ships bring them to Harbour Steps.";

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.InventoryFull, Steps);

    static async Task Steps()
    {
        await TutorialHelpers.WaitForScreen<InventoryUpgradeScreen>(active: true);
        // Each step is awaited before the next is created, so the second text follows only after a
        // tap has ended the first.
        foreach (var text in (Lkey[])[text_1, text_2])
            await TutorialSteps.AnyTap().ShowText(text, GlobalConfigs.Instance.characters.ted);
    }
}
