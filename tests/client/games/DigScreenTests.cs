using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays an event with digging, with real clicks.</summary>
public sealed class DigScreenTests : GameTests
{
    public DigScreenTests() : base(RaceSteps.Start(frameTime: .1f))
    {
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is GoldDiggerEventData { embedEvent: true };
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Any());
    }

    static GoldDiggerEventBehavior Promo => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
    static GoldDiggerEventProgress Progress => Promo.Progress!;
    static GoldDiggerMainScreen Screen => (GoldDiggerMainScreen)Top;

    [Fact]
    public void ThreeKeysGiveTheMainRewardAndUnlockTheNextField()
    {
        DigOutMainReward();
        App.Until(() => Top is GoldDiggerMainScreen { Locked: false });
        App.Advance(2);
        App.Click(Screen.NextFieldButton.Rect);
        App.Until(() => !Progress.finishedField);
        App.Advance(1);
        Assert.Equal((0, false), (Progress.openedCellsThisField, Screen.NextFieldButton.Object.Active));
        Assert.Equal(Progress.AllRewardsCount, Screen.Field.ClosedTiles.Count());
        var tile = Screen.Field.FindClosedTile()!;
        Dig();
        App.Click(tile.Rect);
        App.Advance(1);
        Assert.Equal(1, Progress.openedCellsThisField);
    }

    /// <summary>A tutorial points at the button for the next field. A click on it works immediately, a click anywhere else only ends the tutorial.</summary>
    /// <param name="clicksIt">Whether the player clicks the button.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NextFieldCanBeOpenedWhileTheTutorialPointsAtIt(bool clicksIt)
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerMainReward }.WaitForServerApprove());
        DigOutMainReward();
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(2);
        var position = App.Center(Screen.Field.FindClosedTile()!.Rect);
        App.Click(position);
        App.Until(() => TutorialBehaviour.Instance.Arrows.Any());
        App.Advance(2);
        int dug = Progress.openedCellsThisField;
        App.Click(clicksIt ? App.Center(Screen.NextFieldButton.Rect) : position);
        App.Advance(3);
        Assert.Equal((false, !clicksIt, clicksIt ? 0 : dug), (TutorialSystem.active, Progress.finishedField, Progress.openedCellsThisField));
    }

    /// <summary>The player digs in two cells at once, and leaves before the game has shown what the cells contain.</summary>
    [Fact]
    public void LeavingWhileDiggingKeepsWhatWasFound()
    {
        Open(shovels: 0);
        int shovels = Promo.Life.amount;
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Screen.Field is { DiggingInProgress: true, Locked: false });
        App.Click(Screen.Field.ClosedTiles.First().Rect);
        App.Until(() => Progress.openedCellsThisField == 2);
        App.Press(Key.Escape);
        App.Until(() => Top is not GoldDiggerMainScreen);
        App.Advance(3);
        Assert.Equal((shovels - 2, false), (Promo.Life.amount, DropSystem.Active));
        Assert.All(Progress.GetRewardsCount().Where(count => count.Received.amount > 0), found =>
            Assert.Equal(FakeInventory.Item(found.Received), Inventory.InstanceReadonly.Count(found.Received)));
    }

    /// <summary>The player clicks the shop's button while digging, and then leaves. The shop must not open above the farm.</summary>
    [Fact]
    public void ShopDoesntOpenAfterThePlayerHasLeftTheDig()
    {
        Open(shovels: 0);
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Screen.Field is { DiggingInProgress: true, Locked: false });
        App.Click(Screen.ShopButton.Rect);
        App.Advance(.2f);
        App.Press(Key.Escape);
        App.Until(() => Top is not GoldDiggerMainScreen);
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void DiggingWithoutShovelsOffersMore()
    {
        App.Await(new RaiseLevel().WaitForServerApprove());
        Open(shovels: 0);
        while (Promo.Life.amount > 0)
            Dig();
        App.Until(() => Screen.Field is { DiggingInProgress: false, Locked: false });
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Top is GoldDiggerShovelsScreen);
        App.Advance(1);
        App.Click(((GoldDiggerShovelsScreen)Top).GetFreeItem().CurrentState!.BuyButton.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(Top.Rect);
        App.Until(() => Top is GoldDiggerShovelsScreen);
        Assert.Equal((3, false), (Promo.Life.amount, ((GoldDiggerShovelsScreen)Top).GetFreeItem().CurrentState!.BuyButton.Object.IsLive));

        var video = ((GoldDiggerShovelsScreen)Top).Cards.First(card => card.StateType == ItemUIStateType.Ads).CurrentState!;
        Game.WatchVideo(video.BuyButton.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(Top.Rect);
        App.Until(() => Top is GoldDiggerShovelsScreen { Locked: false });
        App.Advance(1);
        Assert.Equal((5, false), (Promo.Life.amount, video.BuyButton.Interactable));
    }

    /// <param name="key">The key of the video's description. Empty for the usual video, which has none.</param>
    /// <param name="explained">The text that the player reads.</param>
    [Theory]
    [InlineData("", "Up to 3 times a day")]
    [InlineData("Misc.CityAdvertisementBehaviour.RequiredLevel", "From level 3 on, this board gives presents for watching a video.")]
    public void DescriptionOfAVideoReplacesTheUsualText(string key, string explained)
    {
        App.Await(new RaiseLevel().WaitForServerApprove());
        if (key != "")
            Promo.CurrencyShopData.advertisementData!.description = new(key, null);
        Promo.ShowNeedLifeScreen().Forget();
        App.Until(() => Top is GoldDiggerShovelsScreen { Locked: false });
        App.Advance(1);
        var video = ((GoldDiggerShovelsScreen)Top).Cards.First(card => card.StateType == ItemUIStateType.Ads).CurrentState!.Object;
        App.Click(video.GetBelow<Kit.RoundButton>()!.Rect);
        App.Advance(1);
        Assert.Equal(explained, video.GetBelow<MessageTooltip>()!.Object.GetBelow<Label>()!.Text);
    }

    /// <summary>The event's icon gets a mark when free shovels are ready. Shovels that the player receives on the main screen fly to this icon.</summary>
    [Fact]
    public void DigIconIsMarkedForFreeShovelsAndReceivesFlyingOnes()
    {
        App.Await(new RaiseLevel().WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(-Promo.Life.amount)] }.WaitForServerApprove());
        App.Await(new Promotions.EventCollectAccumulatedCurrency { eventData = Promo.Data }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(-Promo.Life.amount)] }.WaitForServerApprove());
        var icon = MainScreen.Instance!.EventList.Elements<EventIconView>().Single(icon => icon.Mediator!.Behaviour == Promo);
        var mark = icon.Object.GetBelow<NotifyMark>(inactive: true)!;
        GoldDiggerShovelsScreen.StorageData.Data.nextTimeShowAdvNofity = Timestamp.Maximum;
        Promo.ShowNeedLifeScreen().Forget();
        App.Until(() => Top is GoldDiggerShovelsScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !mark.Object.Active);
        Game.GoTo(Promo.AccumulationTime + Duration.Seconds(1));
        App.Until(() => mark.Object.Active, 5);

        DropSystem.Drop([Promo.Data.eventCurrencyCost.WithAmount(5)], MainScreen.Instance!.Rect.ScreenAt(.5f, .5f), MainScreen.Instance!);
        var last = Vector2.Zero;
        App.Until(() =>
        {
            if (MainScreen.Instance!.Object.GetBelow<DropItemView>() is { } shovel)
                last = shovel.Rect.ScreenAt(.5f, .5f);
            return !DropSystem.Active;
        });
        Assert.InRange(Vector2.Distance(last, App.Center(icon.Rect)), 0, 100);
    }

    /// <summary>The player gets enough yogurt for an offer in the event's shop. The button that opens this shop must then have a mark.</summary>
    [Fact]
    public void ShopButtonIsMarkedWhenThePlayerCanBuySomething()
    {
        Open(shovels: 0);
        var mark = Screen.ShopButton.Object.GetBelow<NotifyMark>(inactive: true)!;
        Assert.False(mark.Object.Active);
        App.Await(new ChangeInventory { stacks = [ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 4)] }.WaitForServerApprove());
        App.Frames(2);
        Assert.True(mark.Object.Active);
    }

    /// <summary>The player leaves the event after using the last shovel. The tutorial starts when the player comes back and wants to dig again.</summary>
    [Fact]
    public void TutorialAboutShovelsWaitsUntilThePlayerReturns()
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerScoop }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(1 - Promo.Life.amount)] }.WaitForServerApprove());
        Open(shovels: 0);
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Progress.openedCellsThisField == 1);
        App.Press(Key.Escape);
        App.Until(() => Top is not GoldDiggerMainScreen);
        App.Advance(3);
        Assert.False(TutorialSystem.active);
        Open(shovels: 0);
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        new TutorialPlayer(App).PlayUntil(() => Top is GoldDiggerShovelsScreen);
    }

    /// <summary>The player uses the last two shovels at the same time, and one finds the main reward. The tutorial must not close its screen.</summary>
    /// <param name="clicksOn">Whether the player clicks a third cell before the main reward appears.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TutorialAboutShovelsWaitsForTheMainReward(bool clicksOn)
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerMainReward }.WaitForServerApprove());
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerScoop }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(2 - Promo.Life.amount)] }.WaitForServerApprove());
        Open(shovels: 0);
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Progress.openedCellsThisField == 1);
        App.Await(new ChangeInventory { stacks = [Progress.MainRewardCost] }.WaitForServerApprove());
        App.Click(Screen.Field.ClosedTiles.First().Rect);
        App.Until(() => Progress.finishedField);
        if (clicksOn)
            App.Click(Screen.Field.ClosedTiles.Last().Rect);
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        new TutorialPlayer(App).PlayUntil(() => Top is GoldDiggerShovelsScreen);
    }

    /// <summary>The player clicks on without shovels while the last one digs up the main reward, and closes the reward's screen at once.</summary>
    [Fact]
    public void ShopForShovelsDoesntHideTheTutorialAboutTheMainReward()
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerMainReward }.WaitForServerApprove());
        var shovels = Promo.Data.eventCurrencyCost.WithAmount(1 - Promo.Life.amount);
        App.Await(new ChangeInventory { stacks = [shovels, Progress.MainRewardCost] }.WaitForServerApprove());
        Open(shovels: 0);
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Progress.finishedField);
        App.Click(Screen.Field.ClosedTiles.Last().Rect);
        App.Until(() => Top is AwardsScreen { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(1);
        Assert.IsType<GoldDiggerMainScreen>(Top);
    }

    /// <summary>The tutorials lead from the first click on the event's icon to the first free shovels.</summary>
    [Fact]
    public void TutorialsExplainTheDig()
    {
        TutorialId[] ids = [TutorialId.GoldDiggerEventIntro, TutorialId.GoldDiggerEventStart, TutorialId.GoldDiggerScoop, TutorialId.GoldDiggerScoopTake];
        foreach (var id in ids)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(2 - Promo.Life.amount)] }.WaitForServerApprove());
        App.Until(() => TutorialSystem.IsTutorialActive(ids[0]));
        new TutorialPlayer(App).PlayUntil(() => ids.All(Tutorial.InstanceReadonly.IsFinished));
        Assert.All(ids, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
    }

    /// <summary>The event ends while one of its screens is open. The screen that sells shovels closes automatically, since shovels are useless now.</summary>
    /// <param name="sellsShovels">Whether the open screen sells shovels. Otherwise it shows the rules, and the player closes it.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DigThatEndsWhileItsScreensAreOpenShowsItsResult(bool sellsShovels)
    {
        Open(shovels: 0);
        var shovels = sellsShovels ? Promo.ShowNeedLifeScreen() : null;
        if (!sellsShovels)
            App.Click(Screen.TipsButton.Rect);
        App.Until(() => Top is GoldDiggerShovelsScreen or GoldDiggerTipScreen && !Top.Locked);
        Game.GoTo(Progress.EndTime - Duration.Seconds(2));
        Game.App.Advance(1);
        Game.GoTo(Progress.EndTime + Duration.Seconds(1));
        if (!sellsShovels)
        {
            App.Advance(1);
            App.Press(Key.Escape);
        }
        App.Until(() => Top is GoldDiggerEndScreen);
        Assert.True(shovels?.IsCompleted != false);
    }

    /// <summary>The event exchanges the player's unused shovels for coins.</summary>
    [Fact]
    public void EndOfTheDigExchangesUnusedShovels()
    {
        var dig = Promo;
        int money = Inventory.InstanceReadonly.money;
        Game.GoTo(Progress.EndTime + Duration.Minutes(1));
        var finish = PromoSystem.TryFinishEvent()!;
        App.Until(() => Top is GoldDiggerEndScreen);
        App.Advance(2);
        App.Click(((GoldDiggerEndScreen)Top).CollectButton.Rect);
        App.Await(finish);
        Assert.Equal(money + 100, Inventory.InstanceReadonly.money);
        Assert.Equal(0, dig.Life.amount);
    }

    /// <summary>The player finds the main reward and presses Escape before the game has shown it.</summary>
    [Fact]
    public void MainRewardIsShownBeforeThePlayerCanLeave()
    {
        Open(shovels: 40);
        while (!Progress.finishedField)
        {
            int dug = Progress.openedCellsThisField;
            App.Click(Screen.Field.FindClosedTile()!.Rect);
            App.Until(() => Progress.openedCellsThisField > dug);
            if (!Progress.finishedField)
                App.Advance(3);
        }
        App.Press(Key.Escape);
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top is GoldDiggerMainScreen { Locked: false });
        App.Advance(2);
        Assert.True(Screen.NextFieldButton.Object.Active);
        App.Press(Key.Escape);
        App.Until(() => Top is not GoldDiggerMainScreen);
    }

    /// <summary>If the event's <c>AutoCollect</c> is off, the player chooses the main reward. Otherwise the game takes the first one automatically.</summary>
    [Fact]
    public void PlayerChoosesTheMainRewardWithoutAutoCollect()
    {
        Promo.Data.mainReward.AutoCollect = false;
        try
        {
            Open(shovels: 40);
            while (Top is GoldDiggerMainScreen)
                Dig();
            App.Until(() => Top is MainRewardScreen { Locked: false });
            App.Advance(1);
            App.Click(((MainRewardScreen)Top).MainRewards.ElementAt(1).BuyButton.Rect);
            App.Until(() => Top is AwardsScreen);
            App.Advance(1);
            App.Click(((AwardsScreen)Top).CollectButton.Rect);
            App.Until(() => Top is GoldDiggerMainScreen { Locked: false });
            App.Advance(2);
            Assert.True(Progress.finishedField);
            Assert.True(Screen.NextFieldButton.Object.Active);
        }
        finally
        {
            Promo.Data.mainReward.AutoCollect = true;
        }
    }

    /// <summary>The player buys the main reward in the shop, with keys that are left from earlier fields, instead of digging for it.</summary>
    [Fact]
    public void MainRewardFromTheShopUnlocksTheNextField()
    {
        App.Await(new ChangeInventory { stacks = [Progress.MainRewardCost] }.WaitForServerApprove());
        Open(shovels: 0);
        App.Click(Screen.ShopButton.Rect);
        App.Until(() => Top is GoldDiggerShopScreen { Locked: false });
        App.Advance(1);
        App.Click(Top.Object.GetBelow<EventMainRewardView>()!.BuyButton.Rect);
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top is GoldDiggerMainScreen { Locked: false });
        App.Advance(1);
        Assert.True(Screen.NextFieldButton.Object.Active);
    }

    /// <summary>Players who have enough keys for a main reward at the end of the event get one, instead of coins for the keys.</summary>
    [Fact]
    public void KeysLeftAtTheEndGiveAMainReward()
    {
        App.Await(new ChangeInventory { stacks = [Progress.MainRewardCost] }.WaitForServerApprove());
        Game.GoTo(Progress.EndTime + Duration.Minutes(1));
        var finish = PromoSystem.TryFinishEvent()!;
        App.Until(() => Top is MainRewardScreen { Locked: false });
        App.Advance(1);
        var find = Progress.MainRewards.First().reward;
        App.Click(((MainRewardScreen)Top).MainRewards.First().BuyButton.Rect);
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top is GoldDiggerEndScreen);
        App.Advance(2);
        App.Click(((GoldDiggerEndScreen)Top).CollectButton.Rect);
        App.Await(finish);
        Assert.Equal(1, Inventory.InstanceReadonly.Count(find));
    }

    void Open(int shovels)
    {
        if (shovels > 0)
            App.Await(new ChangeInventory { stacks = [Promo.Data.eventCurrencyCost.WithAmount(shovels)] }.WaitForServerApprove());
        App.Await(Promo.ShowMainScreen(null));
        App.Advance(1);
    }

    /// <summary>Digs until the player has found enough keys for the main reward, and collects it.</summary>
    void DigOutMainReward()
    {
        Open(shovels: 30);
        while (!Progress.finishedField)
            Dig();
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
    }

    void Dig()
    {
        int dug = Progress.openedCellsThisField;
        App.Click(Screen.Field.FindClosedTile()!.Rect);
        App.Until(() => Progress.openedCellsThisField > dug);
        // Waits until the shovel has finished digging. The rewards are still flying to their counters.
        App.Advance(3);
    }

    /// <summary>Raises the player to the level at which rewarded videos begin to give shovels.</summary>
    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.level = 10;
    }
}
