using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the sorting yard and its daily rewards with real clicks. Only the puzzle itself isn't played.</summary>
public sealed class SortingYardTests : GameTests
{
    public SortingYardTests() : base(new(frameTime: .1f))
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        Enter();
    }

    static BlastStartScreen Start => (BlastStartScreen)Top;
    static ItemStack Ruby => ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1);

    [Fact]
    public void EachDailyWinRaisesTheTowerAndGivesItsRewards()
    {
        for (int wins = 1; wins <= 9; wins++)
        {
            new Prepare { gloves = 1 }.Run();
            Begin();
            new Prepare { wins = true }.Run();
            // Each win gives a reward. The third also unlocks daily rewards, and gives the first of them and a welcome reward. Wins 4, 6 and 8 give the next.
            Assert.Equal(wins switch { 3 => 3, 4 or 6 or 8 => 2, _ => 1 }, Collect());
            Assert.Equal(wins < 3 ? 0 : Math.Min(wins, 8), Start.DailyView.Count);
        }
        Assert.Equal(3, Inventory.InstanceReadonly.Count(Ruby));
        // Waits until the last ruby has reached its counter.
        App.Until(() => FakeInventory.Item(Ruby) == 3);

        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
        Game.GoTo(GameTime.time + Duration.Days(1));
        Assert.True(BlastStartScreen.HasNewDaily);
        Enter();
        Assert.Equal((0, false), (Start.DailyView.Count, BlastDailyView.AllDailyRewardsClaimed));
    }

    [Fact]
    public void LostRoundContinuesForDiamondsOrEndsWithoutAReward()
    {
        int cash = Inventory.InstanceReadonly.cash;
        var board = Begin();
        string level = board.Level!.data.name;
        new Prepare { isOutOfMoves = true }.Run();
        App.Until(() => Top is BlastMovesScreen { Locked: false });
        App.Click(((BlastMovesScreen)Top).BuyButton.Rect);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal((5, cash - 3), (board.Level!.moves, Inventory.InstanceReadonly.cash));

        new Prepare { isOutOfMoves = true }.Run();
        App.Until(() => Top is BlastMovesScreen { Locked: false });
        Top.Close();
        Assert.Equal(0, Collect());
        Assert.Equal((level, 1), (Start.Level!.data.name, Blast.InstanceReadonly.plays));
    }

    /// <summary>The truck has room for four large crates. If a round can give more kinds of rewards, their crates are smaller.</summary>
    [Fact]
    public void EachPossibleRewardHasItsCrate()
    {
        var chest = (MixedChest)BlastData.Instance.GetRewardChest()!;
        var rewards = chest.fixedRewards;
        try
        {
            chest.fixedRewards = [.. GameData.All<ItemData>().Take(6).Select(item => ItemStack.Item(item, 1))];
            App.Click(Start.Cross.Rect);
            App.Until(() => Top is MainScreen);
            Enter();
            App.Click(Start.RewardsButton.Rect);
            var truck = Start.Object.GetBelow<GoalTruck>()!;
            RectF[] crates = [.. truck.Crates.Select(crate => crate.Rect.In(truck.Rect))];
            Assert.Equal(chest.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId).Count(), crates.Length);
            Assert.All(crates, crate => Assert.DoesNotContain(crates, other => other != crate && other.Overlaps(crate)));
        }
        finally
        {
            chest.fixedRewards = rewards;
        }
    }

    [Fact]
    public void StartWindowStaysOpenWhenTheTruckIsClicked()
    {
        App.Advance(1);
        // Clicks the truck's left edge, beside its crates. This must not count as a click outside the window.
        App.Click(Start.Object.GetBelow<GoalTruck>()!.Rect.ScreenAt(.04f, .5f));
        App.Advance(1);
        Assert.IsType<BlastStartScreen>(Top);
    }

    [Fact]
    public void PriceIsNoLongerRedAfterTheBank()
    {
        var board = Begin();
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        new Prepare { isOutOfMoves = true }.Run();
        App.Until(() => Top is BlastMovesScreen { Locked: false });
        App.Advance(1);
        var button = ((BlastMovesScreen)Top).BuyButton;
        Assert.True(button.IsTooExpensive);
        App.Click(button.Rect);
        Game.VisitBank(ItemStack.Cash(20));
        Assert.False(button.IsTooExpensive);
        App.Click(button.Rect);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
    }

    [Fact]
    public void StartButtonChangesWhenFreeEnergyIsReady()
    {
        new Prepare { gloves = -Inventory.InstanceReadonly.blastEnergy, passes = 1 }.Run();
        App.Advance(1);
        var (button, icon) = (Start.StartButton, Start.StartButton.Icon);
        Game.GoTo(GameSceneBlast.Get()!.Range!.Value.end + Duration.Seconds(1));
        App.Advance(1);
        Assert.NotEqual(icon, button.Icon);
        Begin();
        Assert.Equal(1, Inventory.InstanceReadonly.Count(ItemStack.Ticket(BlastData.EnergyTicketId, 1)));
    }

    /// <summary>In each round, the player can get more moves for one rewarded video. They are added even if the game restarts during the video.</summary>
    /// <param name="isLost">Whether the game restarts during the video.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void VideoGivesMovesOncePerRound(bool isLost)
    {
        var board = Begin();
        new Prepare { isOutOfMoves = true }.Run();
        App.Until(() => Top is BlastMovesScreen { Locked: false });
        if (isLost)
        {
            App.Click(((BlastMovesScreen)Top).ShowAdvButton.Rect);
            App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
            App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
            App.Until(() => Top is NewsreelScreen { Locked: false });
            Game.RestartLater(Duration.Minutes(1));
            App.Advance(5);
            Assert.Equal(5, Blast.InstanceReadonly.level?.moves);
            return;
        }
        Game.WatchVideo(((BlastMovesScreen)Top).ShowAdvButton.Rect);
        App.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
        Assert.Equal(5, board.Level!.moves);
        new Prepare { isOutOfMoves = true }.Run();
        App.Until(() => Top is BlastMovesScreen { Locked: false });
        Assert.False(((BlastMovesScreen)Top).ShowAdvButton.Object.Active);
    }

    /// <summary>The third round unlocks the daily rewards, even if the player loses it. The two wins before it count.</summary>
    [Fact]
    public void DailyRewardsUnlockedByALostRoundIncludeEarlierWins()
    {
        for (int wins = 1; wins <= 2; wins++)
        {
            new Prepare { gloves = 1 }.Run();
            Begin();
            new Prepare { wins = true }.Run();
            Collect();
        }
        new Prepare { gloves = 1 }.Run();
        Begin();
        Leave();
        Assert.Equal((2, 2, 1), (Collect(), Start.DailyView.Count, Blast.InstanceReadonly.dailyClaimed));
    }

    [Fact]
    public void WonRoundThatTheServerDoesntReceiveIsRewardedLater()
    {
        Begin();
        int gloves = Inventory.InstanceReadonly.blastEnergy;
        Connection.Current!.Filter = request => request is not Blast.Complete;
        new Prepare { wins = true }.Run();
        Game.RestartLater(Duration.Zero);
        Assert.Equal(0, Blast.InstanceReadonly.plays);
        Enter();
        App.Click(Start.StartButton.Rect);
        Assert.Equal(1, Collect());
        Assert.Equal((1, gloves), (Blast.InstanceReadonly.plays, Inventory.InstanceReadonly.blastEnergy));
    }

    /// <summary>The player wins before midnight, but collects the rewards after it, when the series of daily rewards has started again.</summary>
    [Fact]
    public void RewardsWonBeforeMidnightAreStillGiven()
    {
        for (int wins = 1; wins <= 4; wins++)
        {
            new Prepare { gloves = 1 }.Run();
            Begin();
            new Prepare { wins = true }.Run();
            if (wins < 4)
                Collect();
        }
        App.Until(() => Top is AwardsScreen { Locked: false });
        Game.GoTo(BlastDailyView.Tomorrow + Duration.Minutes(1));
        Assert.Equal(2, Collect());
        Assert.Equal(0, Start.DailyView.Count);
    }

    [Fact]
    public void RoundLostByARestartIsReportedOnce()
    {
        Begin();
        Game.RestartLater(Duration.Zero);
        Enter();
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        Top.Close();
        App.Until(() => Top is BlastStartScreen && !ScreenController.Instance.IsBusy);
        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
        Enter();
        App.Advance(1);
        Assert.IsType<BlastStartScreen>(Top);
    }

    [Fact]
    public void CompletedRoundIsntReportedAsLost()
    {
        Begin();
        new Prepare { wins = true }.Run();
        Assert.Equal(1, Collect());
    }

    /// <summary>Soap bubbles are explained only once, in the sorting yard or in an event. This player hasn't seen the explanation yet.</summary>
    [Fact]
    public void FirstSoapBubblesAreExplained()
    {
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventBubbleTile }.WaitForServerApprove());
        new Prepare { level = "soapSuds" }.Run();
        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
        Enter();
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEcoScreen && TutorialSystem.IsTutorialActive(TutorialId.BlastEventBubbleTile));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.IsType<BlastEcoScreen>(Top);
    }

    /// <summary>The player can pay for a round with a pass instead of energy. Players who have neither are offered energy, and can decline.</summary>
    [Fact]
    public void PassReplacesEnergy()
    {
        new Prepare { gloves = -Inventory.InstanceReadonly.blastEnergy, passes = 1 }.Run();
        Begin();
        Leave();
        Assert.Equal(0, Collect());

        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEnergyScreen { Locked: false });
        Top.Close();
        Assert.Equal(0, Collect());
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEnergyScreen { Locked: false });
        App.Click(((BlastEnergyScreen)Top).BuyButton.Rect);
        App.Until(() => Top is BlastEcoScreen);
    }

    [Fact]
    public void PurchaseOfEnergyClosesWhenFreeEnergyIsReady()
    {
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        new Prepare { gloves = -Inventory.InstanceReadonly.blastEnergy }.Run();
        App.Frames(2);
        Assert.Equal("0/1", Start.StartButton.Price);
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEnergyScreen { Locked: false });
        App.Click(((BlastEnergyScreen)Top).BuyButton.Rect);
        App.Until(() => Top is ApprovePurchaseScreen);
        int cash = Inventory.InstanceReadonly.cash;
        Game.GoTo(GameSceneBlast.Get()!.Range!.Value.end + Duration.Seconds(1));
        App.Until(() => Top is BlastStartScreen { Locked: false });
        Assert.Equal((cash, 1, "1"), (Inventory.InstanceReadonly.cash, Inventory.InstanceReadonly.blastEnergy, Start.StartButton.Price));
    }

    [Fact]
    public void NewRewardsAreMarkedUntilThePlayerHasSeenThem()
    {
        App.Advance(1);
        Assert.True(HasMark());
        App.Click(Start.RewardsButton.Rect);
        Assert.False(HasMark());
        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
        Enter();
        App.Advance(1);
        Assert.False(HasMark());

        static bool HasMark() => Start.Object.GetBelow<NotifyMark>() != null;
    }

    /// <summary>The configuration can leave out the prices for energy.</summary>
    [Fact]
    public void EnergyWithoutAPriceIsntOffered()
    {
        var exchange = BlastData.Instance.exchange;
        int[] prices = exchange.energyCashCost;
        exchange.energyCashCost = [];
        try
        {
            new Prepare { gloves = -Inventory.InstanceReadonly.blastEnergy }.Run();
            var start = Start;
            App.Click(start.StartButton.Rect);
            App.Until(() => !start.opened);
            App.Until(() => Top is BlastStartScreen { Locked: false });
        }
        finally
        {
            exchange.energyCashCost = prices;
        }
    }

    [Fact]
    public void SignShowsWhenTheNextEnergyArrives()
    {
        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
        var yard = GameScenePlayerCity.Get()!.GetSlot<GarbageTruckEntityBehaviour>()!;
        WorldController.Instance!.CameraController.SetCameraPosition(yard.Object.WorldPosition);
        App.Advance(1);
        var sign = yard.ui.GetEntityTooltip<GarbageTruckTooltip>()!;
        App.MoveTo(App.Center(sign.Object.GetBelow<Pin>()!.Rect));
        Assert.Equal(["5/5", "0"], GetEnergy());
        new Prepare { gloves = -1 }.Run();
        App.Frames();
        Assert.Equal(["4/5", "+1"], GetEnergy().Take(2));

        // Returns the texts of the sign's bubble without its title.
        IEnumerable<string> GetEnergy() => sign.Object.GetBelow<Bubble>()!.Object.AllBelow<Label>().ToArray().Skip(1).Select(label => label.Text);
    }

    void Enter()
    {
        GameScenePlayerCity.Get()!.GetSlot<GarbageTruckEntityBehaviour>()!.Tap();
        App.Until(() => Top is BlastStartScreen { Locked: false });
    }

    BlastEcoScreen Begin()
    {
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEcoScreen { State: BlastScreen.StateType.Idle, Locked: false });
        // Waits until the truck with the goals has moved from the start screen to this one.
        App.Until(() => ((BlastEcoScreen)Top).Progress.Truck.Object.IsLive, 1);
        return (BlastEcoScreen)Top;
    }

    void Leave()
    {
        App.Click(((BlastEcoScreen)Top).Cross.Rect);
        App.Until(() => Top is BlastCompleteScreen { Locked: false });
        App.Click(((BlastCompleteScreen)Top).LeaveButton.Rect);
    }

    /// <summary>Collects all rewards that the game shows, until the <see cref="BlastStartScreen"/> has been open for two seconds.</summary>
    /// <returns>The number of screens with rewards.</returns>
    int Collect()
    {
        int count = 0;
        for (float quiet = 0; quiet < 2; quiet += .5f)
        {
            App.Advance(.5f);
            Assert.False(Top is MessageBoxPopup, "The game says that a round was lost.");
            if (Top is AwardsScreen { Locked: false } awards)
            {
                App.Click(awards.CollectButton.Rect);
                count++;
            }
            if (Top is not BlastStartScreen { Locked: false } || ScreenController.Instance.Locked || ScreenController.Instance.InTransition)
                quiet = -.5f;
        }
        return count;
    }

    /// <summary>Changes the sorting yard, its current round and the player's energy, so that a test needn't play.</summary>
    sealed class Prepare : Module<Blast>.Request
    {
        public bool wins, isOutOfMoves;
        public int gloves, passes;
        public string? level;

        protected override void Process(Blast blast)
        {
            if (level != null)
                blast.level = BlastLevel.Create<EcoBlastLevel>(GameData.All<BlastLevelData>().Single(data => data.name == level));
            if (wins)
                blast.level!.ForceComplete();
            if (isOutOfMoves)
                blast.level!.moves = 0;
            if (gloves > 0)
                Inventory.Instance.Award(ItemStack.BlastEnergy(gloves), TransactionSource.Cheat);
            else if (gloves < 0)
                Inventory.Instance.Spend(ItemStack.BlastEnergy(-gloves), TransactionSource.Cheat);
            Inventory.Instance.items[BlastData.EnergyTicketId] += passes;
        }
    }
}
