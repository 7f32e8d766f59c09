using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests in which an event ends while the player is using its screens.</summary>
/// <remarks>
/// Each test brings the player into a situation, such as reading the rules, and then calls <c>EndEventAndCheck</c>. In some situations, the player is about
/// to click something, and does so just after the end.
/// </remarks>
public abstract class EventEndTests : GameTests
{
    private protected EventEndTests(StartedGame game) : base(game) { }

    /// <summary>The cases of each test: the clock jumps exactly to the end of the event, or one second past it.</summary>
    public static TheoryData<int> SecondsPastEnd => new() { 0, 1 };

    /// <summary>The time at which the event ends.</summary>
    private protected abstract Timestamp End { get; }

    /// <summary>Whether the game now shows that the event has ended.</summary>
    private protected abstract bool IsEndShown { get; }

    /// <summary>Ends the event when the player is about to click something, and checks that the player gets back to the main screen for free.</summary>
    /// <param name="secondsPastEnd">The number of seconds by which the clock jumps past the end of the event.</param>
    /// <param name="nextClick">What the player is about to click. The click hits its position even if something else is there by then.</param>
    private protected void EndEventAndCheck(int secondsPastEnd, UIRect nextClick)
    {
        var position = App.Center(nextClick);
        EndEventAndCheck(secondsPastEnd, () => App.Click(position));
    }

    /// <summary>Ends the event, and checks that the player gets back to the main screen without spending diamonds.</summary>
    /// <param name="secondsPastEnd">The number of seconds by which the clock jumps past the end of the event.</param>
    /// <param name="nextAction">What the player does immediately after that, or null for nothing.</param>
    private protected void EndEventAndCheck(int secondsPastEnd, Action? nextAction = null)
    {
        var (run, end) = (GameRun.Current, End);
        int cash = Inventory.InstanceReadonly.cash;
        Game.GoTo(end + Duration.Seconds(secondsPastEnd));
        nextAction?.Invoke();
        // Gives the game time to react to the action in this very second.
        App.Advance(.3f);
        // GoTo has stopped the clock, and timers don't end before the clock is past their end. So it must go on by a second.
        Game.GoTo(end + Duration.Seconds(secondsPastEnd + 1));
        PlayUntil(() => IsEndShown, closesScreens: false);
        Assert.False(TutorialSystem.active);
        ReturnToMainScreen();
        Assert.True(Inventory.InstanceReadonly.cash >= cash, $"{cash - Inventory.InstanceReadonly.cash} diamonds were spent on an event that is over.");
        Assert.False(run.IsOver, "The game has restarted.");
        Assert.False(AutoScreenSystem.Locked, "No more screens can open automatically.");
        Assert.Null(Engine.App.Scenes.Persistent.Get<NativeDialog>());
    }

    /// <summary>Does what the player has to do so that the game can show the end of the event, such as finishing a race or leaving another scene.</summary>
    /// <returns>False if there is nothing to do.</returns>
    private protected virtual bool TryGoOn() => false;

    /// <summary>Starts the tutorial that introduces the event, and waits for its first arrow.</summary>
    private protected void StartIntroduction(TutorialId id)
    {
        App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() =>
        {
            if (Top is SeasonPassStartEventScreen { Locked: false })
                Top.Close();
            return TutorialSystem.IsTutorialActive(id) && TutorialBehaviour.Instance.Arrows.Count > 0;
        });
    }

    /// <summary>Closes everything that was open before the event ended, and whatever opens in the next two seconds.</summary>
    void ReturnToMainScreen()
    {
        for (int halfSecond = 0; halfSecond < 4; halfSecond++)
        {
            PlayUntil(() => Top is MainScreen && !ScreenController.Instance.IsBusy && !DropSystem.Active, closesScreens: true);
            App.Advance(.5f);
        }
    }

    /// <summary>Collects all rewards that are shown, and calls <see cref="TryGoOn"/>, until a condition is true.</summary>
    /// <param name="reached">The condition.</param>
    /// <param name="closesScreens">Whether to close all other screens, too.</param>
    void PlayUntil(Func<bool> reached, bool closesScreens)
    {
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < 60, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(.5f);
            if (reached() || ScreenController.Instance.IsBusy)
                continue;
            bool hasGoneOn = TryGoOn();
            if (hasGoneOn)
                continue;
            if (Top is IRewardScreen)
                CollectReward();
            else if (closesScreens && Top is not MainScreen)
                App.Press(Key.Escape);
        }
    }

    /// <summary>Clicks the last button of a reward screen, which collects the reward. Screens without buttons take a click anywhere.</summary>
    void CollectReward()
    {
        var collectButton = Top.Object.AllBelow<BlockButton>().ToArray().LastOrDefault();
        App.Click(App.Center(collectButton?.Rect ?? Top.Rect));
    }
}
