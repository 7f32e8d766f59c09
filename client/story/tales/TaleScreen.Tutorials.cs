using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// The tutorials about what the screen shows. If the player has already clicked something, they start when the screen opens the next time.
public sealed partial class TaleScreen
{
    /// <summary>Whether the screen is on top, and no click is being handled.</summary>
    bool CanExplain => !IsGone && active && !Locked;

    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The tutorial finishes when the player accepts a timed action, which closes this screen. If it was skipped or has failed, the screen stays open.
        bool hasEndedEarly = result != TutorialSystem.Result.Finished;
        bool isOpen = !IsGone && active;
        // Timed actions get their deadlines in the first update after the tutorial.
        if (hasEndedEarly && isOpen && TalesTimepressTutorial.Completed)
            await TryUpdateActions();
    }
}
