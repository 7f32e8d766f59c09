using Corvane.Gallery;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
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

    /// <summary>The ten awards need 50, 150, 290 and finally 3,100 points in total and repeat with <c>useChain</c>. A game after a win counts double.</summary>
    [Fact]
    public void GameGivesAllAwardsThatItsScoreReaches()
    {
        Assert.Equal((0, "40/50"), Play(40));
        Assert.Equal((2, "50/140"), Play(80));
        Race.Data.awardData.useChain = true;
        Assert.Equal((8, "10/50"), Play(1455));
    }

    [Fact]
    public void PlayerWithoutLivesCanBuySomeAndPlay()
    {
        App.Await(new LoseLives().WaitForServerApprove());
        Assert.False(Race.NeedShowIconNotify);
        var game = Race.PlayMinigame();
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.False(App.Await(game));

        int cash = Inventory.InstanceReadonly.cash;
        game = Race.PlayMinigame();
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        App.Click(((AddEventLifeScreen)Top).Cards.Single().CurrentState!.BuyButton.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        Assert.Equal((cash - 8, 5), (Inventory.InstanceReadonly.cash, Race.Life.amount));
        PlayWithNewLife(game);
        App.Until(() => Top is MinigamesMainScreen);
    }

    [Fact]
    public void GameStartsAfterAVisitToTheBankForALife()
    {
        App.Await(new LoseLives().WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        var game = Race.PlayMinigame();
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        App.Advance(1);
        var button = ((AddEventLifeScreen)Top).Cards.Single().CurrentState!.BuyButton;
        Assert.Same(Kit.Tone.Milk, button.Tone);
        App.Click(button.Rect);
        Game.VisitBank(ItemStack.Cash(20));
        Assert.Same(Kit.Tone.Plum, button.Tone);
        App.Click(button.Rect);
        App.Until(() => Top is SuccessBuyScreen { Locked: false });
        PlayWithNewLife(game);
    }

    [Fact]
    public void ShopForLivesClosesWhenTheEventEnds()
    {
        App.Await(new LoseLives().WaitForServerApprove());
        var game = Race.PlayMinigame();
        App.Until(() => Top is AddEventLifeScreen { Locked: false });
        Game.GoTo(Race.TimeRange!.Value.end + Duration.Seconds(1));
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.False(App.Await(game));
    }

    /// <summary>The player has no lives, and receives a new one after a while.</summary>
    [Fact]
    public void EventIconIsMarkedWhenANewLifeIsReady()
    {
        App.Await(new LoseLives().WaitForServerApprove());
        var mark = MainScreen.Instance!.EventList.Elements<EventIconView>()
            .Single(icon => icon.Mediator!.Behaviour == Race).Object.GetBelow<NotifyMark>(inactive: true)!;
        App.Until(() => !mark.Object.Active);
        Game.GoTo(GameTime.time + Race.Data.exchange.accumulationDuration + Duration.Seconds(1));
        App.Until(() => mark.Object.Active, 5);
    }

    [Fact]
    public void NewLifeAppearsOnTheOpenScreen()
    {
        App.Await(new LoseLives().WaitForServerApprove());
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        var lives = Top.Object.GetBelow<MinigameResourceCount>()!;
        Assert.Equal($"0/{Race.Data.exchange.limit}", lives.Text);
        Game.Pass(Race.Data.exchange.accumulationDuration + Duration.Seconds(1));
        App.Advance(1);
        Assert.Equal($"1/{Race.Data.exchange.limit}", lives.Text);
    }

    /// <summary>Closes the screen that shows the bought life, and wins the game for which the player has bought it.</summary>
    void PlayWithNewLife(Task<bool> game)
    {
        App.Advance(1);
        App.Click(Top.Rect);
        App.Until(() => Top is SampleRaceWinScreen);
        App.Advance(1);
        App.Click(((SampleRaceWinScreen)Top).ContinueButton);
        Assert.True(App.Await(game));
    }

    /// <summary>Wins a game with this score and collects all awards.</summary>
    /// <returns>The number of awards, and the progress towards the next one, such as "40/50".</returns>
    (int Awards, string Points) Play(int score)
    {
        var (_, screen) = App.Win(Race, score);
        int awards = 0;
        while (true)
        {
            App.Until(() => Top is SampleRaceAwardScreen || TutorialSystem.active || !screen.Score.Locked);
            if (!screen.Score.Locked)
                break;
            awards++;
            if (Top is SampleRaceAwardScreen)
                App.OpenBox();
            else
            {
                App.Advance(1);
                App.Click(Top.Rect.ScreenAt(.5f, .5f));
            }
            App.Until(() => Top == screen && !TutorialSystem.active);
        }
        string points = screen.Score.Trail.Score;
        App.Await(ScreenController.Instance.CloseAllScreens());
        return (awards, points);
    }

    sealed class LoseLives : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.SpendAll(Race.Data.eventCurrencyCost, TransactionSource.MiniGameClearLife);
    }
}
