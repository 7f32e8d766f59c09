/*
 * Clears the screens and waits for DropSystem to complete before it opens the tale's screen, then
 * highlights the progress view with the praise until the player taps, and closes all screens
 * again.
 */
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Praises the player for a kind decision in a tale.</summary>
public static class TalesGoodChoiceTutorial
{
    static readonly Lkey text_1 = "That was kind of you. I've written it down.";

    public static async Task Start() => await TutorialSystem.Start(TutorialId.TalesGoodChoice, Steps);

    static async Task Steps()
    {
        await ScreenController.Instance.CloseAllScreens();
        await DropSystem.WaitComplete();
        await ScreenController.Screen<TaleScreen>().Show();
        var screen = await TutorialHelpers.WaitForScreen<TaleScreen>(active: true);
        await screen.OpenAnimationsDone;
        var praise = TutorialSteps.AnyTap().Highlight(screen.progressView).ShowText(text_1, GlobalConfigs.Instance.characters.meylin, Pivot.bottomLeft);
        // Not awaited, so that the animation runs while the step waits for the tap. It takes the
        // step as an argument, so the step is created first.
        screen.progressView.PlayFillAnim(praise, 3, 1).Forget();
        await praise;
        await ScreenController.Instance.CloseAllScreens();
    }
}
