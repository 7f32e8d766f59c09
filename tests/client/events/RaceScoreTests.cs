using Corvane.Gallery;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the awards and lives of an event with mini-games, the <see cref="SampleRaceBehaviour"/>.</summary>
public sealed class RaceScoreTests : GameTests
{
    public RaceScoreTests() : base(RaceSteps.Start())
    {
        Race.Data.enabled.settingsEnabled = true;
        PromoSystem.Init();
        App.Until(() => Race.Progress != null);
    }

    static SampleRaceBehaviour Race => PromoSystem.GameEvents.OfType<SampleRaceBehaviour>().Single();

    /// <summary>There are ten awards, for 50, 150, 290 and finally 3,100 points in total. With <c>useChain</c>, they then begin again.</summary>
    [Fact]
    public void GameGivesAllAwardsThatItsScoreReaches()
    {
        Assert.Equal((0, "40/50"), Play(40));
        // A game after a win counts double. The player now has 40 + 2 × 80 = 200 points, so 50 of the 140 points for the third award.
        Assert.Equal((2, "50/140"), Play(80));
        Race.Data.awardData.useChain = true;
        // The player has 200 + 2 × 1455 = 3110 points.
        Assert.Equal((8, "10/50"), Play(1455));
    }

    [Fact]
    public void PlayerWithoutLivesCanBuySomeAndPlay()
    {
        LoseLives();
        Assert.False(Race.NeedShowIconNotify);
        var (cancelledGame, _) = OpenLifeShop();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.False(App.Await(cancelledGame));

        var offer = Race.Data.Offers.Single();
        int cash = Inventory.InstanceReadonly.cash;
        var (game, shop) = OpenLifeShop();
        App.Click(GetBuyButton(shop).Rect);
        App.Until(() => Top is SuccessBuyScreen);
        Assert.Equal((cash - offer.cost.Single().amount, offer.amount), (Inventory.InstanceReadonly.cash, Race.Life.amount));
        PlayWithNewLife(game);
        App.Until(() => Top is MinigamesMainScreen);
    }

    /// <summary>The button has another colour while the player lacks diamonds.</summary>
    [Fact]
    public void GameStartsAfterAVisitToTheBankForALife()
    {
        LoseLives();
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        var (game, shop) = OpenLifeShop();
        var button = GetBuyButton(shop);
        Assert.Same(Tone.Milk, button.Tone);
        App.Click(button.Rect);
        Game.VisitBank(ItemStack.Cash(20));
        Assert.Same(Tone.Plum, button.Tone);
        App.Click(button.Rect);
        App.Until(() => Top is SuccessBuyScreen { Locked: false });
        PlayWithNewLife(game);
    }

    [Fact]
    public void ShopForLivesClosesWhenTheEventEnds()
    {
        LoseLives();
        var (game, _) = OpenLifeShop();
        Game.GoTo(Race.TimeRange!.Value.end + Duration.Seconds(1));
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.False(App.Await(game));
    }

    /// <summary>The player has no lives, and receives a new one after a while.</summary>
    [Fact]
    public void EventIconIsMarkedWhenANewLifeIsReady()
    {
        LoseLives();
        var icon = MainScreen.Instance!.EventList.Elements<EventIconView>().Single(icon => icon.Mediator!.Behaviour == Race);
        var mark = icon.Object.GetBelow<NotifyMark>(inactive: true)!;
        App.Until(() => !mark.Object.Active);
        Game.GoTo(GameTime.time + Race.Data.exchange.accumulationDuration + Duration.Seconds(1));
        App.Until(() => mark.Object.Active, 5);
    }

    [Fact]
    public void NewLifeAppearsOnTheOpenScreen()
    {
        LoseLives();
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        var lives = Top.Object.GetBelow<MinigameResourceCount>()!;
        Assert.Equal($"0/{Race.Data.exchange.limit}", lives.Text);
        Game.Pass(Race.Data.exchange.accumulationDuration + Duration.Seconds(1));
        App.Advance(1);
        Assert.Equal($"1/{Race.Data.exchange.limit}", lives.Text);
    }

    void LoseLives() => App.Await(new SpendLives().WaitForServerApprove());

    /// <summary>Tries to play without a life, which opens the shop for lives.</summary>
    /// <returns>A task that completes when the player has played or given up, and the shop. The task's result is whether the player has played.</returns>
    (Task<bool> Game, AddEventLifeScreen Shop) OpenLifeShop()
    {
        var game = Race.PlayMinigame();
        return (game, WaitFor<AddEventLifeScreen>());
    }

    static BlockButton GetBuyButton(AddEventLifeScreen shop) => shop.Cards.Single().CurrentState!.BuyButton;

    /// <summary>Closes the screen that shows the bought life, and wins the game for which the player has bought it.</summary>
    void PlayWithNewLife(Task<bool> game)
    {
        App.Advance(1);
        App.Click(Top.Rect);
        App.Click(WaitFor<SampleRaceWinScreen>().ContinueButton);
        Assert.True(App.Await(game));
    }

    /// <summary>Wins a game with this score and collects all awards.</summary>
    /// <returns>The number of awards, and the progress towards the next one, such as "40/50".</returns>
    (int Awards, string Points) Play(int score)
    {
        var (_, screen) = App.Win(Race, score);
        int awards = 0;
        while (WaitForAward(screen))
        {
            CollectAward();
            App.Until(() => Top == screen && !TutorialSystem.active);
            awards++;
        }
        string points = screen.Score.Trail.Score;
        App.Await(ScreenController.Instance.CloseAllScreens());
        return (awards, points);
    }

    /// <summary>Waits until the event's screen shows the next award of a game, and returns true. Returns false if there are no more.</summary>
    bool WaitForAward(MinigamesMainScreen screen)
    {
        // The score is locked until the player has all awards.
        App.Until(() => Top is SampleRaceAwardScreen || TutorialSystem.active || !screen.Score.Locked);
        return screen.Score.Locked;
    }

    /// <summary>Collects the award that is shown. It is either in one of three boxes, or visible until the player clicks anywhere.</summary>
    void CollectAward()
    {
        if (Top is SampleRaceAwardScreen)
        {
            App.OpenBox();
            return;
        }
        App.Advance(1);
        App.Click(App.Center(Top.Rect));
    }

    sealed class SpendLives : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.SpendAll(Race.Data.eventCurrencyCost, TransactionSource.MiniGameClearLife);
    }
}
