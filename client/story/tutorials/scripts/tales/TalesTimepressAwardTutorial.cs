using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains what a tale's action with a deadline requires, after the player has started it.</summary>
public static class TalesTimepressAwardTutorial
{
    static readonly Lkey text_1 = "There's the request. Now beat the clock.";

    public static async Task Start(TaleActionView actionView)
    {
        if (TalesTimepressTutorial.Completed)
            await TutorialSystem.Start(TutorialId.TalesTimepressAward, () => Steps(actionView));
    }

    static async Task Steps(TaleActionView actionView) =>
        await TutorialSteps.AnyTap()
            .ShowText(text_1, GlobalConfigs.Instance.characters.meylin, Pivot.bottomLeft)
            .AddArrow(actionView.State.completeButton, Pivot.middleRight);
}
