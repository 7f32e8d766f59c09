using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what rounds of the Great Sort give and cost, and when the tutorial about the first one starts.</summary>
public sealed class GreatSortRoundTests : GreatSortEventTests
{
    /// <summary>The player has more lives than the limit. A win must nevertheless return the life that the round has cost.</summary>
    [Fact]
    public void WinsGivePointsAndReturnTheLife()
    {
        App.Await(new ChangeInventory { stacks = [Event.Data.eventCurrencyCost.WithAmount(2)] }.WaitForServerApprove());
        int lives = Lives;
        WinRound();
        Assert.Equal(1, Progress.StreakCount);
        Assert.Equal(1, Progress.CurrentLevelIndex);
        Assert.Equal(lives, Lives);

        // The second win gives the player enough points for a leaderboard.
        WinRound();
        Assert.Equal(FirstScore + SecondScore, Progress.ScoreWithIterations);
        Assert.True(Progress.HasLeaderboard);
    }

    [Fact]
    public void LeavingARoundLosesIt()
    {
        WinRound();
        var board = BeginRound();
        App.Click(board.Cross.Rect);
        App.Click(WaitFor<BlastEventCompleteScreen>().LeaveButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        Assert.Equal(0, Progress.StreakCount);
        Assert.Equal(2, Progress.CurrentLevelIndex);

        // The end of the winning streak is animated, but not before the window has opened.
        var streak = Top.Object.GetBelow<EventStreakRenderer>()!;
        Assert.False(streak.CurrentMultiplier.IsOn);
        App.Until(() => streak.CurrentMultiplier.IsOn, 1);
    }

    /// <summary>A rake removes tea like any other tile. The game must not give the moves that tea usually brings, nor show them.</summary>
    [Fact]
    public void TeaRemovedWithARakeGivesNoMoves()
    {
        var rake = GameData.All<BlastExpendableItemData>().Single();
        App.Await(new ChangeInventory { stacks = [ItemStack.BlastExpendable(rake, 1)] }.WaitForServerApprove());
        int roundWithRake = Event.Data.expendables.Single().unlockLevel;
        new ChooseSortingRound { round = roundWithRake }.Run();
        new PrepareTeaBreak().Run();
        var board = BeginRound();
        new PutTeaIntoFirstCell().Run();
        int moves = board.Level!.moves;

        App.Click(board.GetExpendableView(rake)!.Rect);
        App.Until(() => board.State == BlastScreen.StateType.ApplyExpendable);
        App.Click(board.Board.GetView(Vector2Int.zero)!.Rect);
        App.Until(() =>
        {
            Assert.Equal(0, FakeInventory.GetFlyAmount(StackType.BlastMoves, 0));
            return board.State == BlastScreen.StateType.Idle;
        });
        Assert.Single(board.Session.SpentExpendables);
        Assert.Equal(moves, board.Level.moves);
    }

    /// <summary>The player closes the event's screen before the tutorial can start there.</summary>
    [Fact]
    public void TutorialWithoutItsScreenStartsWithTheNextVisit()
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventStart }.WaitForServerApprove());
        Event.StartGameTutorial().Forget();
        App.Until(() => !TutorialSystem.active);
        OpenMainScreen();
        new TutorialPlayer(App).PlayUntil(() => Top is BlastEventScreen && !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.BlastEventStart));
    }

    /// <summary>Replaces the next round with one that can contain tea, a tile that gives more moves.</summary>
    sealed class PrepareTeaBreak : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions)
        {
            var teaBreak = GameData.All<BlastLevelData>().Single(data => data.name == "teaBreak");
            promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().CreateLevel(teaBreak, EventBlastLevel.NoComplexity);
        }
    }

    sealed class PutTeaIntoFirstCell : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions)
        {
            var round = promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().blastLevel!;
            var tea = round.data.GetTiles().OfType<BlastMovesBonusTileData>().First();
            round.field![0, 0] = new(tea.fileId, FileId.None, 0);
        }
    }
}
