using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains how to enlarge the barn. Starts when something doesn't fit into it for the first time.</summary>
public static class InventoryFullTutorial
{
    static readonly Lkey text_1 = "A larger barn? Good. Last week I had to leave by the window.";
    static readonly Lkey text_2 = "That takes planks. Here are two. New levels bring more, and so do ships.";

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.InventoryFull, Steps);

    static async Task Steps()
    {
        await TutorialHelpers.WaitForScreen<InventoryUpgradeScreen>(active: true);
        foreach (var text in (Lkey[])[text_1, text_2])
            await TutorialSteps.AnyTap().ShowText(text, GlobalConfigs.Instance.characters.ted);
    }
}
