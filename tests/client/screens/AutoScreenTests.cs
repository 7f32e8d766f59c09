/*
 * Checks the order in which AutoScreenSystem works through its jobs, once with the real screens of
 * a started game and once with fake jobs that only record their names. The second test first waits
 * until the system is idle, so that the screens of the game's start don't interfere.
 */
namespace Corvane.Client.Tests;

/// <summary>Screens that nobody asked for come one at a time, the most urgent first.</summary>
public sealed class AutoScreenTests
{
    [Fact]
    public void AChestIsOpenedBeforeTheNewLevelIsCelebrated()
    {
        using var game = new StartedGame();
        var chest = GameData.All<FixedChest>().First();
        // Both the chest and the full experience are in the wallet when the game restarts, so both
        // screens are due at once.
        game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.pendingChests.Add(new() { chest = chest });
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        game.App.Until(() => Top is AwardsScreen);
        game.App.Advance(1);
        game.App.Click(((AwardsScreen)Top).CollectButton.Rect);
        game.App.Until(() => Top is LevelUpScreen);
        game.App.Until(() => !ScreenController.Instance.InTransition);
        // The first tap unwraps the gift, the second takes it along.
        for (int i = 0; i < 2; i++)
        {
            ((UIScreen)Top).OutsideClick();
            game.App.Advance(1);
        }
        game.App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
    }

    [Fact]
    public void JobsRunOnceInTheirOrderAndWaitUntilTheyCan()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        var done = new List<string>();
        bool isReady = false;
        Job late = new("late", 5, done), waiting = new("waiting", 0, done) { IsReady = () => isReady };
        // A lower number is more urgent, and equal ones keep the order in which they were added.
        // "waiting" has 0 but can't run yet, so it is passed over, and "late" runs once although
        // it is added twice.
        foreach (var job in (Job[])[late, waiting, new("first", 1, done), new("later", 5, done), late])
            AutoScreenSystem.AddJob(job, checkRepeat: true);
        game.App.Await(AutoScreenSystem.TryShowScreens());
        Assert.Equal(["first", "late", "later"], done);

        // The job that was passed over is still queued, so it runs without being added again.
        isReady = true;
        game.App.Await(AutoScreenSystem.TryShowScreens());
        Assert.Equal("waiting", done[^1]);
    }

    static object Top => ScreenController.Instance.Peek()!;

    sealed class Job(string name, int priority, List<string> done) : IAutoScreenJob
    {
        public Func<bool> IsReady { get; init; } = () => true;

        public int Priority => priority;

        public bool CanProcess() => IsReady();

        public Task Process()
        {
            done.Add(name);
            return Task.CompletedTask;
        }
    }
}
