/*
 * Shows two texts over the market screen, each of which waits for a tap. Start hands Steps to the
 * tutorial system, and Steps first waits until the screen is open.
 */
using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains the market. Starts when the player opens it for the first time.</summary>
public static class MarketTutorial
{
    static readonly Lkey text_1 = "Missing something? I have it. It has come a long way, and that's in the price.";
    static readonly Lkey text_2 = "New goods every four hours. For diamonds I walk faster.";

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.Market, Steps);

    static async Task Steps()
    {
        var jeff = GlobalConfigs.Instance.characters.jeff;
        var screen = await TutorialHelpers.WaitForScreen<MarketScreen>(active: true);
        await TutorialSteps.AnyTap().ShowText(text_1, jeff).Track("Market tap");
        // The arrow needs the opened screen, since it points at the time display there.
        await TutorialSteps.AnyTap().ShowText(text_2, jeff).AddArrow(screen.TimeLeft, Pivot.middleLeft, animate: false);
    }
}
