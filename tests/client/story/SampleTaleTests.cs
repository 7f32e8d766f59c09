using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests of tales. The game contains a <see cref="SampleTale"/>, and accepts cheats.</summary>
public abstract class SampleTaleTests : GameTests
{
    protected SampleTaleTests()
        : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false }) =>
        Sample = new();

    /// <summary>The tale that the game contains. Tests can change it before they call <see cref="StartTale"/>.</summary>
    private protected SampleTale Sample { get; }

    private protected TaleData Tale => Sample.Data;

    /// <summary>The running tale in the game's world.</summary>
    private protected static GameSceneTales Scene => GameSceneTales.Get()!;

    /// <summary>The screen of the tale, or null if it isn't open.</summary>
    private protected static TaleScreen? TaleScreen => ScreenController.Instance.GetTopScreen<TaleScreen>();

    /// <summary>The card of the timed action on that screen, which must be open.</summary>
    private protected static TimepressActionViewState TimedActionCard => (TimepressActionViewState)TaleScreen!.GetTimepressView()!.State;

    private protected int CompassCount => Inventory.InstanceReadonly.Count(Sample.Compasses(1));

    /// <summary>Restarts the game for a player who has reached the tale's level, and waits until the tale has started.</summary>
    private protected void StartTale(int level = SampleTale.Level)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level);
        App.Until(() => Scene.ActiveTale != null);
        App.Advance(1);
    }

    /// <summary>Clicks the button on the main screen that opens the tale's screen. Doesn't wait for the screen.</summary>
    private protected void ClickTaleButton() => App.Click(MainScreen.Instance!.Part<TaleButton>().Target);

    /// <summary>Does what the running tutorial shows until it ends, and checks that the game has stored its completion.</summary>
    /// <param name="id">The running tutorial.</param>
    /// <param name="most">The number of actions after which the test fails.</param>
    private protected void PlayRunningTutorial(TutorialId id, int most = 80)
    {
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id));
    }
}
