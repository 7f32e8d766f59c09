/*
 * Once the tutorial on tasks with a deadline is finished, points the player at the complete button
 * on such a task's card, with a text beside it.
 */
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>What such a task asks for.</summary>
public static class TalesTimepressAwardTutorial
{
    static readonly Lkey text_1 = "There's the request. Be faster than the clock.";

    /// <param name="actionView">Its card.</param>
    public static async Task Start(TaleActionView actionView)
    {
        // Before that, the call does nothing and the card stays unexplained.
        if (TalesTimepressTutorial.Completed)
            await TutorialSystem.Start(TutorialId.TalesTimepressAward, () => Steps(actionView));
    }

    static async Task Steps(TaleActionView actionView) =>
        await TutorialSteps.AnyTap().ShowText(text_1, GlobalConfigs.Instance.characters.meylin, Pivot.bottomLeft).AddArrow(actionView.State.completeButton, Pivot.middleRight);
}
