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
    const int DaysUntilEvent = 15;

    static readonly TutorialId[] Tutorials =
    [
        TutorialId.BlastEventIntro, TutorialId.BlastEventStart, TutorialId.BlastEventBubbleTile, TutorialId.BlastEventBoxTile,
        TutorialId.BlastEventGardenBedTile, TutorialId.BlastEventGameAward, TutorialId.BlastEventStageAward,
        TutorialId.BlastEventStreak, TutorialId.BlastEventStreakLose, TutorialId.BlastEventRakeExpendable,
    ];

    [Fact]
    public void EachNewElementIsExplainedWhenItFirstAppears()
    {
        new ForgetTutorials().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        AutoScreenSystem.TryShowScreens().Forget();
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => Top is BlastEventScreen && !TutorialSystem.active);
        EndRound(player, wins: true);
        // The tutorials about the event, its first round, points and winning streaks.
        Assert.Equal(4, CountCompleted());

        // Bubbles, boxes and garden beds first appear in rounds 2 to 4, and the rake in round 8. The last round is lost, which has a tutorial, too.
        const int lastRound = 10;
        for (int round = 2; round <= lastRound; round++)
        {
            App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
            player.PlayUntil(() =>
                Top is BlastEventScreen { State: BlastScreen.StateType.Idle or BlastScreen.StateType.ApplyExpendable } && !TutorialSystem.active);
            EndRound(player, wins: round < lastRound);
        }
        Assert.Equal(Tutorials.Length, CountCompleted());
    }

    static void SetClock(int daysAhead) => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(daysAhead));

    static int CountCompleted() => Tutorials.Count(id => Tutorial.InstanceReadonly.GetState(id) == TutorialState.Completed);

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
        int waitingSteps = 0;
        for (int steps = 0; waitingSteps < 4; steps++)
        {
            Assert.True(steps < 60, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(.5f);
            bool isWaiting = !TutorialSystem.active && Top is MinigamesMainScreen { Locked: false } && !ScreenController.Instance.Locked;
            waitingSteps = isWaiting ? waitingSteps + 1 : 0;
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
            foreach (var id in Tutorials)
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
