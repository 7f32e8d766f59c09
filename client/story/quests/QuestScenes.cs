using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Plays the scenarios of a quest, each with the screen that follows it. Tutorials can't start in between.</summary>
sealed class QuestScenes
{
    /// <summary>Prevents tutorials from starting. Null until the first scenario begins.</summary>
    TutorialSystem.LockInstance? _tutorialLock;

    /// <summary>Plays a scenario. If it has a screen, then opens the <see cref="QuestScreen"/> and waits until the player has closed it.</summary>
    /// <returns>The closed screen, or null if it wasn't shown.</returns>
    public async Task<QuestScreen?> Play(ScenarioClientQuestBehavior quest, ScenarioData? scenario, bool hasScreen)
    {
        _tutorialLock ??= await Scenario.WaitForTurn(scenario);
        await Scenario.Start(scenario, lockInstance: _tutorialLock);
        if (quest.HasLeft)
            return null;
        if (!hasScreen)
        {
            // A short pause takes the place of the screen, so that the next scenario doesn't begin in the same moment.
            await .1f;
            return null;
        }
        var screen = await ScreenController.Screen<QuestScreen>().Show(quest);
        await screen;
        return screen;
    }

    public void UnlockTutorials() => Utils.Take(ref _tutorialLock)?.Dispose();
}
