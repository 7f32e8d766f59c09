using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Introduces the actions of a tale that have a deadline.</summary>
public static class TalesTimepressTutorial
{
    static readonly Lkey text_1 = "Something extra, and it has a deadline. I like deadlines.";
    static readonly Lkey text_2 = "Let's see what they need.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTimepress);

    public static Task<TutorialSystem.Result> Start() => TutorialSystem.StartNow(TutorialId.TalesTimepress, Steps);

    static async Task Steps()
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        if (ScreenController.Instance.GetTopScreen<TaleScreen>()?.GetTimepressView() is not { State: TimepressActionViewState card })
            throw new AbortTutorialException("No timed action on the tale's screen");
        await TutorialSteps.AnyTap().ShowText(text_1, meylin, Pivot.bottomLeft).AddArrow(card.timer, Pivot.middleLeft);
        // The player may have accepted the action before the tutorial could start.
        if (card.startButton.Object.IsLive)
            await TutorialSteps.ForceClickUI(card.startButton, pivot: Pivot.middleRight).ShowText(text_2, meylin, Pivot.bottomLeft);
    }
}

/// <summary>Explains what a tale's action with a deadline requires, after the player has started it.</summary>
public static class TalesTimepressAwardTutorial
{
    static readonly Lkey text_1 = "There's the request. Now beat the clock.";

    public static async Task Start(TaleActionView actionView) =>
        await TutorialSystem.Start(TutorialId.TalesTimepressAward, () => Steps(actionView), when: TalesTimepressTutorial.Completed);

    static async Task Steps(TaleActionView actionView) => await TutorialSteps.AnyTap()
        .ShowText(text_1, GlobalConfigs.Instance.characters.meylin, Pivot.bottomLeft)
        .AddArrow(actionView.State.completeButton, Pivot.middleRight);
}
