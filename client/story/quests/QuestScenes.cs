using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Plays a quest's scenarios, each with the screen that follows it. Tutorials stay locked until <see cref="UnlockTutorials"/> is called.</summary>
sealed class QuestScenes
{
    /// <summary>Prevents tutorials from starting. Null until the first scenario begins.</summary>
    TutorialSystem.LockInstance? _tutorialLock;

    /// <summary>Plays a scenario, if any. With <paramref name="hasScreen"/>, then opens the <see cref="QuestScreen"/> and waits until it is closed.</summary>
    /// <returns>The closed screen, or null if it wasn't shown.</returns>
    public async Task<QuestScreen?> Play(ScenarioClientQuestBehavior quest, ScenarioData? scenario, bool hasScreen)
    {
        _tutorialLock ??= await Scenario.WaitForTurn(scenario); // waits for other tutorials and scenarios, and then locks tutorials
        await Scenario.Start(scenario, lockInstance: _tutorialLock); // like WaitForTurn, does nothing if the scenario is null
        if (quest.HasLeft) // the player has logged out, or the quest has ended
            return null;
        if (!hasScreen)
        {
            // A short pause takes the place of the screen, so that the next scenario doesn't begin in the same moment.
            await .1f; // seconds
            return null;
        }
        var screen = await ScreenController.Screen<QuestScreen>().Show(quest);
        await screen; // until the player has closed it
        return screen;
    }

    public void UnlockTutorials() => Utils.Take(ref _tutorialLock)?.Dispose();
}
