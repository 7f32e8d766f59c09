using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that each completed action of a tale uncovers letters of its inscription, and that more letters bring better rewards.</summary>
public static class TalesTipTutorial
{
    const float Width = .8f;

    static readonly Lkey text_1 = "This takes the whole town. Orders bring lamp oil.";
    static readonly Lkey text_2 = "The tale has a new page. Let's read it.";
    static readonly Lkey text_3 = "Every finished task uncovers some letters.";
    static readonly Lkey text_4 = "More letters, better prizes. It reads better, too.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTipTutorial);

    public static async Task Start() => await TutorialSystem.Start(TutorialId.TalesTipTutorial, Steps, when: TalesOpenTutorial.Completed);

    static async Task Steps()
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        if (ScreenController.Instance.GetTopScreen<TaleScreen>() is not { } screen)
        {
            // The player may have opened another screen before the tutorial began.
            await ScreenController.Instance.CloseAllScreens();
            var main = await TutorialHelpers.WaitForScreen<MainScreen>();
            await TutorialSteps.ForceClickUI(main.Part<TaleButton>().Target, pivot: Pivot.middleLeft).ShowText(text_2, meylin);
            screen = await TutorialHelpers.WaitForScreen<TaleScreen>(active: true);
        }
        await screen.OpenAnimationsDone;
        await TutorialSteps.AnyTap().Highlight(screen.progressView).ShowText(text_3, meylin, Pivot.bottomLeft, wpart: Width);
        await TutorialSteps.AnyTap().Highlight(screen.progressView).ShowText(text_4, meylin, Pivot.bottomLeft, wpart: Width);
        var watching = TutorialSteps.AnyTap().Highlight(screen.progressView);
        screen.progressView.PlayFillAnim(watching, 3, -1).Forget();
        await watching;
        if (Tales.InstanceReadonly.progress is not { CompletedCount: <= 1 })
            return;
        await TutorialSteps.AnyTap().ShowText(text_1, meylin, wpart: Width);
        await ScreenController.Screen<TaleTipScreen>().Show();
    }
}
