/*
 * Plays rounds with real clicks, from BeginRound to the result of the task it returns. The tests
 * prepare special situations with small requests, such as SetMoves for the number of moves left,
 * and wait for the server's approval before they go on. Yard gives the state of the module, where
 * plays shows how often a round was counted. Board casts the top screen, so it can be used only
 * while no other screen covers the board.
 */
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests rounds of the sorting yard's puzzle. Whatever happens, the player can continue, and each round ends only once.</summary>
public sealed class BlastRoundTests : BlastBoardTests
{
    static Blast Yard => Blast.InstanceReadonly;

    [Fact]
    public void WonRoundEndsAutomaticallyAndCountsOnce()
    {
        var round = BeginRound("firstCart");
        while (!round.IsCompleted)
        {
            App.TapLargest(Board, taps: 2);
            // Waits until the board accepts input again. The round may also end during the
            // animation, and then no idle board would ever come.
            App.Until(() => round.IsCompleted || Top is BlastScreen { State: BlastScreen.StateType.Idle, Board.IsLocked: false });
        }
        Assert.NotNull(App.Await(round));
        Assert.Equal(1, Yard.plays);
        Assert.Equal(1, Yard.GetCompletedToday());
    }

    [Fact]
    public void RoundContinuesWithBoughtMovesAndEndsWithoutThem()
    {
        var round = BeginRound("firstCart");
        // With one move left, the next tap uses it up and brings the offer to buy more.
        SetMoves(1);
        App.TapLargest(Board);
        App.Click(WaitFor<BlastMovesScreen>().BuyButton.Rect);
        App.Until(() => Top is BlastScreen { State: BlastScreen.StateType.Idle });
        // The bought moves are added to zero, so the amount of the offer is all there is.
        Assert.Equal(Board.Level!.MovesBuyAmount, Board.Level.moves);

        for (int left = Board.Level.moves; left > 0; left--)
        {
            App.TapLargest(Board);
            // After the last move the offer appears instead of an idle board, so both must end the
            // wait.
            App.Until(() => Top is BlastMovesScreen or BlastScreen { State: BlastScreen.StateType.Idle });
        }
        WaitFor<BlastMovesScreen>();
        // Declines the second offer, which ends the round without a reward. It still counts as
        // played, and the level is back in a state that isn't started.
        App.Press(Key.Escape);
        var result = (BlastEcoScreen.GameResult)App.Await(round)!;
        Assert.Null(result.levelReward);
        Assert.Equal(1, Yard.plays);
        Assert.False(Yard.level!.IsStarted);
    }

    /// <summary>A double click on the close button asks only once whether to leave. Escape closes this question, and opens it again later.</summary>
    [Fact]
    public void LeavingARoundAsksForOneConfirmation()
    {
        var round = BeginRound("firstCart");
        // Computed before the first click. After it, the question is the top screen and the cast
        // in Board would fail.
        var cross = App.Center(Board.Cross.Rect);
        App.Click(cross);
        App.Click(cross);
        WaitFor<BlastCompleteScreen>();
        App.Press(Key.Escape);
        WaitFor<BlastScreen>();
        // The board must still be playable after the question was closed.
        App.TapLargest(Board);
        App.Press(Key.Escape);
        App.Click(WaitFor<BlastCompleteScreen>().LeaveButton.Rect);
        App.Await(round);
        Assert.Equal(1, Yard.plays);
        App.Until(() => Top is MainScreen);
    }

    /// <summary>The round disappears if a patch from the server replaces it, or if the player reconnects to a server that doesn't know it.</summary>
    [Fact]
    public void BoardClosesWhenItsRoundHasDisappeared()
    {
        var round = BeginRound("firstCart");
        // Replaces the level of the running round with a new one made from the same data. The open
        // board belongs to the old one, so its round ends with null as the result.
        new PrepareRound { level = Yard.level!.data }.Run();
        Assert.Null(App.Await(round));
        App.Until(() => Top is MainScreen);
    }

    [Fact]
    public void OfferForMovesDoesntCoverTheDailyRewardsInANarrowWindow()
    {
        App.Resize(1280, 800);
        // Comes before the round, so that the view of the daily rewards can be there when the
        // offer appears.
        App.Await(new UnlockDailyRewards().WaitForServerApprove());
        BeginRound("firstCart");
        SetMoves(1);
        App.TapLargest(Board);
        WaitFor<BlastMovesScreen>();
        // Both rectangles are converted to the space of the top screen, since they could not be
        // compared otherwise. The corners then show whether one of them sticks out of the window.
        RectF popup = Find<Popup>(), tower = Find<BlastDailyView>();
        Assert.False(popup.Overlaps(tower));
        Assert.All((Vector2[])[popup.Min, popup.Max, tower.Min, tower.Max], corner => Assert.True(Top.Rect.Local.Contains(corner)));

        static RectF Find<T>() where T : UIComponent => Top.Object.GetBelow<T>()!.Rect.In(Top.Rect);
    }

    [Fact]
    public void PriceOfARakeIsRedUntilThePlayerCanPay()
    {
        var rake = ItemStack.BlastExpendable(GameData.All<BlastExpendableItemData>().Single(item => item.name == "rake"), 3);
        // Takes away exactly what the player has, so the cash is zero whatever the game started
        // with.
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        App.Await(ScreenController.Screen<BlastEventBuyScreen>().Show(((IEventPromoBehavior?)null, rake)));
        // Kept in a variable because the bank becomes the top screen. The same instance must
        // update its price when the bank closes.
        var screen = (BlastEventBuyScreen)Top;
        Assert.True(screen.BuyButton.IsTooExpensive);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(20)] }.WaitForServerApprove());
        Top.Close();
        App.Until(() => screen.active);
        Assert.False(screen.BuyButton.IsTooExpensive);
    }

    void SetMoves(int moves) => App.Await(new ChangeMoves { moves = moves }.WaitForServerApprove());

    sealed class UnlockDailyRewards : Module<Blast>.Request
    {
        protected override void Process(Blast blast) => blast.daily = true;
    }

    sealed class ChangeMoves : Module<Blast>.Request
    {
        public int moves;

        /// <summary>
        /// Needs a level, so a round must have been prepared before SetMoves is called.
        /// </summary>
        protected override void Process(Blast blast) => blast.level!.moves = moves;
    }
}
