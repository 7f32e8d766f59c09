using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the Great Sort, the event with the tile puzzle, from its first round to the award for the leaderboard position.</summary>
/// <remarks><see cref="SkipSorting"/> ends most rounds.</remarks>
public sealed class GreatSortTests : GameTests
{
    /// <summary>The time from the first day of <see cref="TestCalendar"/> to the middle of the event's first day.</summary>
    static readonly TimeSpan ToEvent = TimeSpan.FromDays(15);

    public GreatSortTests() : base(new(frameTime: .1f, events: true, prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + ToEvent))
    {
        Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay),
    })
    {
        Game.RestartLater(Duration.Zero, wallet => (wallet.level, wallet.currency[CurrencyType.Cash].count) = (12, 100));
        App.Until(() => PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Any(promo => promo.Progress != null));
        // Plays the tutorials that introduce the event to every new player.
        new TutorialPlayer(App).PlayUntil(() => Top is MinigamesMainScreen { Locked: false } && !TutorialSystem.active);
        new FinishTutorials().Run();
    }

    static BlastEventPromoBehaviour Promo => PromoSystem.AllEvents.OfType<BlastEventPromoBehaviour>().Single();
    static BlastEventPromoProgress Progress => Promo.Progress!;

    [Fact]
    public void RoundsAreWonContinuedAndLostAndTheFinalPositionIsAwarded()
    {
        // The player has more lives than the limit. A win must nevertheless return the life that the round has cost.
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(2)] }.WaitForServerApprove());
        int lives = Promo.Life.amount;
        Win();
        Assert.Equal((1, 1, lives), (Progress.StreakCount, Progress.CurrentLevelIndex, Promo.Life.amount));
        // A round gives 40 points, and 10 more for five unused moves. The second win in a row counts 1.25 times. Players with 60 points get a leaderboard.
        Win();
        Assert.Equal(50 + 63, Progress.ScoreWithIterations);
        Assert.True(Progress.HasLeaderboard);

        // The event's first extra moves are free. All others cost diamonds or, at most once per round, a rewarded video. Players who give up are warned first.
        int cash = Inventory.InstanceReadonly.cash;
        var board = Play();
        var tea = RunOut();
        App.Click(tea.BuyButton.Rect.ScreenAt(.5f, .5f));
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal((5, cash), (board.Level!.moves, Inventory.InstanceReadonly.cash));
        tea = RunOut();
        Game.WatchVideo(tea.ShowAdvButton.Rect);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal((5, cash), (board.Level!.moves, Inventory.InstanceReadonly.cash));
        tea = RunOut();
        Assert.False(tea.ShowAdvButton.Object.Active);
        App.Click(tea.BuyButton.Rect);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal(cash - 3, Inventory.InstanceReadonly.cash);
        tea = RunOut();
        App.Click(tea.CloseButton.Rect);
        App.Advance(.1f);
        // The first click on the close button has shown a warning. The player can't have read it yet, so the second click is ignored.
        App.Click(App.Center(tea.CloseButton.Rect));
        App.Advance(1);
        Assert.True(tea is { active: true, IsWarned: true });
        App.Click(tea.CloseButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        Assert.Equal((0, 3, lives - 1), (Progress.StreakCount, Progress.CurrentLevelIndex, Promo.Life.amount));

        // Starts a round that is still running when the event ends.
        Play();
        cash = Inventory.InstanceReadonly.cash;
        Game.GoTo(Progress.EndTime + Duration.Minutes(1));
        App.Until(() => Top is AwardsScreen { Locked: false });
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        // The first ten players on the leaderboard get diamonds.
        Assert.True(Inventory.InstanceReadonly.cash > cash);
        App.Advance(1);
        App.Until(() => !DropSystem.Active);
    }

    [Fact]
    public void LeavingARoundLosesIt()
    {
        Win();
        Play();
        App.Click(((BlastEventScreen)Top).Cross.Rect);
        App.Until(() => Top is BlastEventCompleteScreen { Locked: false });
        App.Click(((BlastEventCompleteScreen)Top).LeaveButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        Assert.Equal((0, 2), (Progress.StreakCount, Progress.CurrentLevelIndex));
        // The end of the winning streak is animated, but not before the window has opened.
        var streak = Top.Object.GetBelow<EventStreakRenderer>()!;
        Assert.False(streak.CurrentMultiplier.IsOn);
        App.Until(() => streak.CurrentMultiplier.IsOn, 1);

        Play();
        Game.RestartLater(Duration.Zero);
        Assert.Equal((0, 3), (Progress.TriesCount, Progress.CurrentLevelIndex));
        // When the player next opens the event, a message says that the round is lost.
        App.Await(Promo.ShowMainScreen(Promo.CreateScreenData(autoShow: false)));
        App.Until(() => Top is MessageBoxPopup);
    }

    /// <summary>The restart ends the tutorial about the free moves, which closes the board. The round is then lost as after any other restart.</summary>
    [Fact]
    public void RestartDuringATutorialLosesTheRound()
    {
        Play();
        RunOut();
        Assert.True(TutorialSystem.active);
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        App.Await(Promo.ShowMainScreen(Promo.CreateScreenData(autoShow: false)));
        App.Until(() => Top is MessageBoxPopup);
    }

    [Fact]
    public void WonRoundThatTheServerDoesntReceiveCountsLater()
    {
        Win();
        Play();
        int lives = Promo.Life.amount;
        Connection.Current!.Filter = request => request is not Promotions.BlastEventCompleteMinigame;
        new SkipSorting { moves = 5, wins = true }.Run();
        Game.RestartLater(Duration.Zero);
        Assert.Equal((1, lives), (Progress.StreakCount, Promo.Life.amount));
        App.Await(Promo.ShowMainScreen(Promo.CreateScreenData(autoShow: false)));
        App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
        App.Until(() => Top is BlastEventWinScreen);
        Assert.Equal((2, 50 + 63, lives + 1), (Progress.StreakCount, Progress.ScoreWithIterations, Promo.Life.amount));
    }

    /// <summary>The event ends while the animation after the last move is still playing.</summary>
    [Fact]
    public void RoundThatIsWonInTheLastSecondCounts()
    {
        Play();
        Game.GoTo(Progress.EndTime - Duration.Seconds(1));
        new SkipSorting { moves = 5, wins = true }.Run();
        App.Frames(2);
        Game.GoTo(Progress.EndTime);
        App.Until(() => Top is BlastEventWinScreen { Locked: false } && !ScreenController.Instance.Locked);
        Assert.Equal(50, Progress.ScoreWithIterations);
        App.Click(((BlastEventWinScreen)Top).ContinueButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false, Score.Trail.Score: "50/60" });
    }

    /// <summary>A rake removes tea like any other tile. The game must not give the moves that tea usually brings, nor show them.</summary>
    [Fact]
    public void TeaRemovedWithARakeGivesNoMoves()
    {
        var rake = GameData.All<BlastExpendableItemData>().Single();
        App.Await(new ChangeInventory { stacks = [ItemStack.BlastExpendable(rake, 1)] }.WaitForServerApprove());
        new SkipSorting { round = 8 }.Run();
        new AddTea().Run();
        var board = Play();
        new AddTea().Run();
        int moves = board.Level!.moves;
        App.Click(board.GetExpendableView(rake)!.Rect);
        App.Until(() => board.State == BlastScreen.StateType.ApplyExpendable);
        App.Click(board.Board.GetView(Vector2Int.zero)!.Rect);
        App.Until(() =>
        {
            Assert.Equal(0, FakeInventory.GetFlyAmount(StackType.BlastMoves, 0));
            return board.State == BlastScreen.StateType.Idle;
        });
        Assert.Equal((1, moves), (board.Session.SpentExpendables.Count(), board.Level.moves));
    }

    /// <summary>The player closes the event's screen before the tutorial can start there.</summary>
    [Fact]
    public void TutorialWithoutItsScreenStartsWithTheNextVisit()
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventStart }.WaitForServerApprove());
        Promo.StartGameTutorial().Forget();
        App.Until(() => !TutorialSystem.active);
        App.Await(Promo.ShowMainScreen(Promo.CreateScreenData(autoShow: false)));
        new TutorialPlayer(App).PlayUntil(() => Top is BlastEventScreen && !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.BlastEventStart));
    }

    [Fact]
    public void RoundContinuesAfterALostConnection()
    {
        Win();
        var board = Play();
        Take();
        int moves = board.Level!.moves;
        var back = EventManager.Instance.Wait<GameConnection.Reconnect>();
        Connection.Reconnect().Forget();
        App.Await(back);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Take();
        Assert.Equal((moves - 1, 1, 1), (Progress.blastLevel!.moves, Progress.StreakCount, Progress.TriesCount));

        void Take()
        {
            App.TapLargest(board);
            App.Until(() => board is { State: BlastScreen.StateType.Idle, Board.IsLocked: false });
        }
    }

    /// <summary>The player continues a lost round, and clicks the diamonds before the server has answered. The bank must not open above the question.</summary>
    [Fact]
    public void RoundContinuesAlthoughThePlayerClicksOnTheDiamonds()
    {
        var wire = TestWire.AddTo(Connection.Current!);
        var board = Play();
        var tea = RunOut();
        wire.HoldsAnswers = true;
        new ServerQuestion().Run();
        App.Click(App.Center(tea.BuyButton.Rect));
        App.Advance(1);
        App.Click(App.Center(tea.Object.GetBelow<CashCount>()!.Rect));
        App.Advance(1);
        wire.HoldsAnswers = false;
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal(5, board.Level!.moves);
    }

    /// <summary>The game closes while the player is watching a rewarded video for more moves. The round is lost, and the video has no effect.</summary>
    [Fact]
    public void GameClosedDuringAVideoStartsAsUsual()
    {
        var board = Play();
        App.Click(RunOut().BuyButton.Rect.ScreenAt(.5f, .5f));
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        App.Click(RunOut().ShowAdvButton.Rect);
        App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
        App.Until(() => Top is NewsreelScreen { Locked: false });
        Game.RestartLater(Duration.Minutes(1));
        App.Advance(5);
        Assert.Equal(1, Progress.CurrentLevelIndex);
    }

    /// <summary>A question is open above the board when the event ends.</summary>
    /// <param name="outOfMoves">Whether the question offers more moves. Otherwise it asks whether the player wants to leave.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void QuestionAndBoardCloseWhenTheEventEnds(bool outOfMoves)
    {
        var board = Play();
        if (outOfMoves)
            RunOut();
        else
        {
            App.Click(board.Cross.Rect);
            App.Until(() => Top is BlastEventCompleteScreen { Locked: false });
        }
        Game.GoTo(Progress.EndTime + Duration.Minutes(1));
        App.Until(() => !board.opened && !ScreenController.Instance.IsBusy);
    }

    BlastEventScreen Play()
    {
        App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
        App.Until(() => Top is BlastEventScreen { State: BlastScreen.StateType.Idle, Locked: false });
        return (BlastEventScreen)Top;
    }

    void Win()
    {
        Play();
        new SkipSorting { moves = 5, wins = true }.Run();
        App.Until(() => Top is BlastEventWinScreen { Locked: false } && !ScreenController.Instance.Locked);
        App.Click(((BlastEventWinScreen)Top).ContinueButton.Rect);
        for (float quiet = 0; quiet < 2; quiet += .5f)
        {
            App.Advance(.5f);
            if (Top is BlastEventAwardScreen)
                App.OpenBox();
            if (Top is not MinigamesMainScreen { Locked: false } || ScreenController.Instance.Locked)
                quiet = -.5f;
        }
    }

    BlastEventMovesScreen RunOut()
    {
        new SkipSorting().Run();
        App.Until(() => Top is BlastEventMovesScreen { Locked: false });
        // The first time in an event, a tutorial about the free moves starts now. It covers the buttons, so tests click at their positions.
        App.Advance(1);
        return (BlastEventMovesScreen)Top;
    }

    /// <summary>Puts tea, which gives more moves, into the first cell of the running round. If none is running, the next one gets a level with tea.</summary>
    sealed class AddTea : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions)
        {
            var progress = promotions.progress.Values.OfType<BlastEventPromoProgress>().Single();
            if (progress.blastLevel is { IsStarted: true } level)
                level.field![0, 0] = new(level.data.GetTiles().OfType<BlastMovesBonusTileData>().First().fileId, FileId.None, 0);
            else
                progress.CreateLevel(GameData.All<BlastLevelData>().Single(data => data.name == "teaBreak"), EventBlastLevel.NoComplexity);
        }
    }
}
