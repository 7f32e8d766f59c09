using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the first rounds of the Great Sort. The player does what the tutorials show.</summary>
public sealed class GreatSortTutorialTests()
    : GameTests(new(frameTime: .1f, events: true, prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(15)))
    {
        Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay),
    })
{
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
        Finish(player, wins: true);
        Assert.Equal(4, CountCompleted());

        // Plays rounds 2 to 10. Bubbles, boxes and garden beds first appear in rounds 2 to 4, and the rake in round 8.
        for (int round = 1; round < 10; round++)
        {
            App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
            player.PlayUntil(() =>
                Top is BlastEventScreen { State: BlastScreen.StateType.Idle or BlastScreen.StateType.ApplyExpendable } && !TutorialSystem.active);
            Finish(player, wins: round != 9);
        }
        Assert.Equal(Tutorials.Length, CountCompleted());
    }

    static int CountCompleted() => Tutorials.Count(id => Tutorial.InstanceReadonly.GetState(id) == TutorialState.Completed);

    void Finish(TutorialPlayer player, bool wins)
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
        for (int quiet = 0, steps = 0; quiet < 4; quiet++, steps++)
        {
            Assert.True(steps < 60, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(.5f);
            if (TutorialSystem.active)
                player.PlayUntil(() => !TutorialSystem.active, most: 20);
            else if (Top is BlastEventWinScreen { Locked: false } won && !ScreenController.Instance.Locked)
                App.Click(won.ContinueButton.Rect);
            else if (Top is BlastEventAwardScreen)
                App.OpenBox();
            else if (Top is AwardsScreen { Locked: false } gift && !ScreenController.Instance.Locked)
                App.Click(gift.CollectButton.Rect);
            else if (Top is MinigamesMainScreen { Locked: false } && !ScreenController.Instance.Locked)
                continue;
            quiet = -1;
        }
    }

    sealed class ForgetTutorials : Module<Tutorial>.Request
    {
        protected override void Process(Tutorial tutorial)
        {
            foreach (var id in Tutorials)
                tutorial.SetState(id, TutorialState.Seen);
        }
    }

    /// <summary>Wins the current round, so that the test needn't play it.</summary>
    sealed class Win : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) =>
            promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().blastLevel!.ForceComplete();
    }
}
