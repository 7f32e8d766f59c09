using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the first rounds of the Great Sort. The player does what the tutorials show.</summary>
public sealed class GreatSortTutorialTests()
    : GameTests(new(frameTime: .1f, events: true, prepare: () => SetClock(daysAhead: DaysUntilEvent))
    {
        Ending = () => SetClock(daysAhead: 0),
    })
{
    /// <summary>The event takes place every four weeks. It begins this many days after the day on which other tests start.</summary>
    /// <remarks>A constant, because the clock must be set before the game loads the event's schedule.</remarks>
    const int DaysUntilEvent = 15;

    const int LastRound = 10;

    /// <summary>The event's tutorials, each with the number of the round after which it must be completed.</summary>
    static readonly (int Round, TutorialId Id)[] Tutorials =
    [
        (1, TutorialId.BlastEventIntro), (1, TutorialId.BlastEventStart), (1, TutorialId.BlastEventGameAward), (1, TutorialId.BlastEventStreak),
        // The points of two wins are enough for the first award.
        (2, TutorialId.BlastEventBubbleTile), (2, TutorialId.BlastEventStageAward),
        (3, TutorialId.BlastEventBoxTile),
        (4, TutorialId.BlastEventGardenBedTile),
        (8, TutorialId.BlastEventRakeExpendable),
        // The player loses only this round.
        (LastRound, TutorialId.BlastEventStreakLose),
    ];

    [Fact]
    public void EachNewElementIsExplainedWhenItFirstAppears()
    {
        new ForgetTutorials().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        AutoScreenSystem.TryShowScreens().Forget();
        var player = new TutorialPlayer(App);
        // The first tutorials lead the player from the farm into the first round.
        player.PlayUntil(() => Top is BlastEventScreen && !TutorialSystem.active);
        EndRound(player, wins: true);
        AssertCompletedTutorials(round: 1);
        for (int round = 2; round <= LastRound; round++)
        {
            App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
            player.PlayUntil(() =>
                Top is BlastEventScreen { State: BlastScreen.StateType.Idle or BlastScreen.StateType.ApplyExpendable } && !TutorialSystem.active);
            EndRound(player, wins: round < LastRound);
            AssertCompletedTutorials(round);
        }
    }

    /// <summary>Sets the clock that the client, the server and all tests of this process use.</summary>
    static void SetClock(int daysAhead) => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(daysAhead));

    /// <summary>Checks that exactly the tutorials up to this round are completed.</summary>
    static void AssertCompletedTutorials(int round)
    {
        var expected = Tutorials.Where(tutorial => tutorial.Round <= round);
        Assert.Equal(expected, Tutorials.Where(tutorial => Tutorial.InstanceReadonly.GetState(tutorial.Id) == TutorialState.Completed));
    }

    /// <summary>Wins the current round, or gives it up. Then returns to the event's main screen.</summary>
    void EndRound(TutorialPlayer player, bool wins)
    {
        App.Advance(1);
        // After the tutorial about the rake, the rake is selected and must be used.
        if (Top is BlastScreen { State: BlastScreen.StateType.ApplyExpendable } board)
        {
            App.TapLargest(board);
            App.Until(() => board.State == BlastScreen.StateType.Idle);
        }
        if (wins)
            new Win().Run();
        else
        {
            App.Click(((BlastEventScreen)Top).Cross.Rect);
            App.Until(() => Top is BlastEventCompleteScreen { Locked: false });
            App.Click(((BlastEventCompleteScreen)Top).LeaveButton.Rect);
        }
        ReturnToMainScreen(player);
    }

    /// <summary>Continues until the event's main screen has been waiting for the player for two seconds, so that no tutorial or award can follow.</summary>
    void ReturnToMainScreen(TutorialPlayer player)
    {
        // All times are in seconds.
        const float pause = .5f, longEnough = 2, limit = 30;
        float waitingTime = 0;
        for (float time = 0; waitingTime < longEnough; time += pause)
        {
            Assert.True(time < limit, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(pause);
            bool isWaiting = !TutorialSystem.active && Top is MinigamesMainScreen { Locked: false } && !ScreenController.Instance.Locked;
            waitingTime = isWaiting ? waitingTime + pause : 0;
            if (!isWaiting)
                Continue(player);
        }
    }

    /// <summary>Plays the running tutorial, or continues with the result or award on the screen. Does nothing while their buttons are locked.</summary>
    void Continue(TutorialPlayer player)
    {
        if (TutorialSystem.active)
            player.PlayUntil(() => !TutorialSystem.active, most: 20);
        else if (Top is BlastEventWinScreen { Locked: false } won && !ScreenController.Instance.Locked)
            App.Click(won.ContinueButton.Rect);
        else if (Top is BlastEventAwardScreen)
            App.OpenBox();
        else if (Top is AwardsScreen { Locked: false } gift && !ScreenController.Instance.Locked)
            App.Click(gift.CollectButton.Rect);
    }

    /// <summary>Makes the event's tutorials available again. In a new test, all tutorials are completed.</summary>
    sealed class ForgetTutorials : Module<Tutorial>.Request
    {
        protected override void Process(Tutorial tutorial)
        {
            foreach (var (_, id) in Tutorials)
                tutorial.ResetTutorial(id);
        }
    }

    /// <summary>Wins the current round, so that the test needn't play it.</summary>
    sealed class Win : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) =>
            promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().blastLevel!.ForceComplete();
    }
}
