using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players of the Great Sort get more moves when they have used up those of a round.</summary>
public sealed class GreatSortMovesTests : GreatSortEventTests
{
    /// <summary>The event's first extra moves are free. All others cost diamonds or, at most once per round, a rewarded video.</summary>
    [Fact]
    public void RoundContinuesUntilThePlayerGivesUp()
    {
        // The player has more lives than the limit, and enough points for a leaderboard.
        App.Await(new ChangeInventory { stacks = [Event.Data.eventCurrencyCost.WithAmount(2)] }.WaitForServerApprove());
        WinRound();
        WinRound();
        int lives = Lives, cash = Inventory.InstanceReadonly.cash;
        var board = BeginRound();

        // The tutorial about the free moves covers the button.
        App.Click(App.Center(RunOutOfMoves().BuyButton.Rect));
        App.WaitForBoard(board);
        Assert.Equal(ExtraMoves, board.Level!.moves);
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);

        Game.WatchVideo(RunOutOfMoves().ShowAdvButton.Rect);
        App.WaitForBoard(board);
        Assert.Equal(ExtraMoves, board.Level!.moves);
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);

        var offer = RunOutOfMoves();
        Assert.False(offer.ShowAdvButton.Object.Active);
        App.Click(offer.BuyButton.Rect);
        App.WaitForBoard(board);
        Assert.Equal(cash - Event.Data.redeemData[0].cost, Inventory.InstanceReadonly.cash);

        GiveUp(RunOutOfMoves());
        Assert.Equal(0, Progress.StreakCount);
        Assert.Equal(3, Progress.CurrentLevelIndex);
        Assert.Equal(lives - 1, Lives);
    }

    /// <summary>The player continues a lost round, and clicks the diamonds before the server has answered. The bank must not open above the question.</summary>
    [Fact]
    public void RoundContinuesAlthoughThePlayerClicksOnTheDiamonds()
    {
        var wire = TestWire.AddTo(Connection.Current!);
        var board = BeginRound();
        var offer = RunOutOfMoves();
        wire.HoldsAnswers = true;
        new ServerQuestion().Run();
        App.Click(App.Center(offer.BuyButton.Rect));
        App.Advance(1);
        App.Click(App.Center(offer.Object.GetBelow<CashCount>()!.Rect));
        App.Advance(1);
        wire.HoldsAnswers = false;
        App.WaitForBoard(board);
        Assert.Equal(ExtraMoves, board.Level!.moves);
    }

    /// <summary>The game closes while the player is watching a rewarded video for more moves. The round is lost, and the video has no effect.</summary>
    [Fact]
    public void GameClosedDuringAVideoStartsAsUsual()
    {
        var board = BeginRound();
        App.Click(App.Center(RunOutOfMoves().BuyButton.Rect));
        App.WaitForBoard(board);
        App.Click(RunOutOfMoves().ShowAdvButton.Rect);
        App.Click(WaitFor<AdvertisementConfirmScreen>().playBtn.Rect);
        App.Until(() => Top is NewsreelScreen { Locked: false });
        Game.RestartLater(Duration.Minutes(1));
        App.Advance(5);
        Assert.Equal(1, Progress.CurrentLevelIndex);
    }

    /// <summary>Declines more moves. The first click on the close button only shows a warning.</summary>
    void GiveUp(BlastEventMovesScreen offer)
    {
        App.Click(offer.CloseButton.Rect);
        App.Advance(.1f);
        // The player can't have read the warning yet, so the second click is ignored.
        App.Click(App.Center(offer.CloseButton.Rect));
        App.Advance(1);
        Assert.True(offer is { active: true, IsWarned: true });
        App.Click(offer.CloseButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
    }
}
