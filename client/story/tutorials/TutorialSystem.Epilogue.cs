using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;

namespace Corvane.Story;

// What the player sees after a stored tutorial: first any screens that open automatically, then its rewards.
public static partial class TutorialSystem
{
    /// <summary>Completes a tutorial in the profile, and then shows what follows.</summary>
    /// <param name="restart">Cancelled when the game restarts. Nothing more is shown then. Tutorial steps needn't check it, because they are aborted.</param>
    static async Task CompleteTutorialWrapper(TutorialId id, CancellationToken restart)
    {
        // CompleteTutorial also sets s_rewards. One of the tutorial's own steps may have called it already.
        if (!Module.IsFinished(id))
            await CompleteTutorial(id);
        restart.ThrowIfCancellationRequested();
        await TutorialSteps.WaitForAllServerRequests();
        await TutorialShowAutoScreens(restart);
        if (s_rewards is not { items.Length: > 0 } rewards)
            return;
        // Other rewards, such as those for a new level, may still be flying to the counters.
        await TutorialSteps.Condition(() => !DropSystem.Active);
        await ShowRewards(rewards, AwardsScreen.Learned);
    }

    /// <summary>Lets the player see and use the screens that open automatically after a tutorial, such as the one for a new level.</summary>
    static async Task TutorialShowAutoScreens(CancellationToken restart)
    {
        // A completed task means that nothing has opened.
        while (AutoScreenSystem.TryShowScreen() is { IsCompleted: false } shown)
        {
            TutorialBehaviour.Instance.LockScreen(false);
            // If this fails, the screen needn't be locked again, because the tutorial ends.
            await shown;
            restart.ThrowIfCancellationRequested();
            TutorialBehaviour.Instance.LockScreen(true);
        }
    }

    /// <summary>Shows rewards, and waits until the player has taken them.</summary>
    /// <param name="words">What the character says when handing them over, or null for the default text.</param>
    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(
            new AwardsScreen.Gift(rewards.items, AwardsScreen.DefaultPerson, held: rewards, description: words));
        // During a tutorial, the player can only use a screen that a step allows.
        return active ? opening.AllowInTutorial() : opening.WaitForClose();
    }
}
