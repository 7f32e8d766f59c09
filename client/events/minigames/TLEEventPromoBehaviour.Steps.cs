using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Events;

// The steps that a mini-game can add to its time-limited event (TLE), grouped by when they are called.
public abstract partial class TLEEventPromoBehaviour
{
    // When the event's main screen has opened:

    /// <summary>If the program was closed during a level, tells the player that the level was lost.</summary>
    public virtual Task ShowLossMessage() => Task.CompletedTask;

    /// <summary>Starts the tutorial for the player's first game.</summary>
    public virtual Task StartGameTutorial() => Task.CompletedTask;

    public virtual Task TryStartStreakTutorial() => Task.CompletedTask;

    // When the player starts a game:

    /// <summary>Called when the player starts a game, before the main screen closes.</summary>
    public virtual Task LeaveMainScreen() => Task.CompletedTask;

    /// <summary>Plays the next level. Called only while the event is running. Returns true if the level was played.</summary>
    protected virtual Task<bool> PlayLevel() => Task.FromResult(false);

    // When the main screen shows the new points:

    /// <summary>Starts the tutorial about stages, if the player hasn't seen it. Called before each stage's award.</summary>
    public virtual Task StartStageAwardTutorial() => Task.CompletedTask;

    /// <summary>Shows a completed stage's award. Not called for events with <see cref="EventStageAwardData.useChain"/>, which animate it differently.</summary>
    public virtual Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(response.Awards!, Host)).WaitForClose();

    public virtual Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => Task.CompletedTask;
}
