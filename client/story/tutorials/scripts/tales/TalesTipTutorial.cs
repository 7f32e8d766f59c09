using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that each completed action of a tale uncovers letters of its inscription, and that more letters bring better rewards.</summary>
public static class TalesTipTutorial
{
    /// <summary>The width of most texts, relative to the usual width.</summary>
    const float TextWidth = .8f;

    // In the order in which they appear. The numbers differ from that, because the names are also the keys of the translations.
    static readonly Lkey text_2 = "The tale has a new page. Let's read it.";
    static readonly Lkey text_3 = "Every finished task uncovers some letters.";
    static readonly Lkey text_4 = "More letters, better prizes. It reads better, too.";
    static readonly Lkey text_1 = "This takes the whole town. Orders bring lamp oil.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTipTutorial);

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    public static async Task Start() => await TutorialSystem.Start(TutorialId.TalesTipTutorial, Steps, when: TalesOpenTutorial.Completed);

    static async Task Steps()
    {
        var screen = ScreenController.Instance.GetTopScreen<TaleScreen>() ?? await OpenTale();
        await screen.OpenAnimationsDone;
        var inscription = screen.progressView;
        await TutorialSteps.AnyTap().Highlight(inscription).ShowText(text_3, meylin, Pivot.bottomLeft, wpart: TextWidth);
        await TutorialSteps.AnyTap().Highlight(inscription).ShowText(text_4, meylin, Pivot.bottomLeft, wpart: TextWidth);
        // All letters light up again and again, until the player clicks.
        var demonstration = TutorialSteps.AnyTap().Highlight(inscription);
        inscription.PlayFillAnim(demonstration, duration: 3, loopCount: -1).Forget();
        await demonstration;
        // Players who have completed more than one action already know where lamp oil comes from.
        if (Tales.InstanceReadonly.progress is not { CompletedCount: <= 1 })
            return;
        await TutorialSteps.AnyTap().ShowText(text_1, meylin, wpart: TextWidth);
        await ScreenController.Screen<TaleTipScreen>().Show();
    }

    /// <summary>Makes the player open the screen of the tale with the button on the main screen.</summary>
    static async Task<TaleScreen> OpenTale()
    {
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        await TutorialSteps.ForceClickUI(main.Part<TaleButton>().Target, pivot: Pivot.middleLeft).ShowText(text_2, meylin);
        return await TutorialHelpers.WaitForScreen<TaleScreen>(active: true);
    }
}
