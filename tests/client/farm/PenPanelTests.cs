using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the panel of the cowshed, in which the player feeds the three cows and buys more of them.</summary>
public sealed class PenPanelTests : FarmGameTests
{
    static RecipeHostAnimals Recipes => Cowshed.Recipes!;
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void OnlyAnimalsThatTheDraggedFeedTouchesAreFed()
    {
        var panel = StartWithPanel(feed: 3);
        var cows = GetPositions(panel.Animals);
        App.Drag(steps: 6, App.Center(panel.Tools.First().Rect), cows[0], cows[1]);
        App.Advance(1);
        Assert.Equal([true, true, false], Recipes.slots.Select(slot => slot.recipe != FileId.None));
    }

    /// <summary>On a slow machine, the pointer moves far between two frames, so that it skips some animals.</summary>
    [Fact]
    public void DraggedFeedReachesAnimalsBetweenTwoPointerPositions()
    {
        var panel = StartWithPanel(feed: 3);
        var cows = GetPositions(panel.Animals);
        App.Drag(steps: 1, App.Center(panel.Tools.First().Rect), cows[0], cows[2]);
        App.Advance(1);
        Assert.Equal(3, Recipes.CountActive);
    }

    /// <summary>On a touch screen, the player drags feed with one finger. Another finger touches the panel, moves a little and is lifted.</summary>
    [Fact]
    public void SecondFingerDoesntDropTheFeed()
    {
        var panel = StartWithPanel(feed: 3);
        var cows = GetPositions(panel.Animals);
        var feed = panel.Tools.First().Rect;
        App.Touch(finger: 1, App.Center(feed));
        App.Touch(finger: 1, cows[0]);
        App.Touch(finger: 2, feed.ScreenAt(.7f, .5f));
        App.Touch(finger: 2, feed.ScreenAt(.7f, .9f));
        App.Lift(finger: 2);
        App.Touch(finger: 1, cows[1]);
        App.Lift(finger: 1);
        App.Advance(1);
        Assert.Equal(2, Recipes.CountActive);
    }

    [Fact]
    public void ClickOnTheFeedFeedsAnimalsUntilItRunsOut()
    {
        var panel = StartWithPanel(feed: 2);
        var feed = Recipes.data.elements[0].cost[0];
        StartedGame.Exchange(() => ClickAndWait(panel.Tools.First().Rect), price: [feed.WithAmount(2)], reward: []);
        Assert.Equal(2, Recipes.CountActive);
        // No popup offers to buy feed for the third cow.
        Assert.Same(panel, Top);
    }

    [Fact]
    public void OnlyTheFeedThatIsMissingIsOffered()
    {
        var panel = StartWithPanel(feed: 2, wallet => wallet.AddDiamonds(10));
        App.Drag(steps: 6, [App.Center(panel.Tools.First().Rect), .. GetPositions(panel.Animals)[..3]]);
        var offer = WaitFor<NotEnoughResourcesPopup>();
        // Two of the three cows have been fed, so one portion of feed is missing.
        Assert.Equal(2, Recipes.CountActive);
        Assert.Equal(CountPill.Red(1), offer.Object.GetBelow<CountPill>()!.Object.GetBelow<Label>()!.Text);

        var feed = Recipes.data.elements[0].cost[0];
        int cash = Wallet.cash, price = SharedUtils.GetCashCost([feed]);
        App.Click(offer.BuyButton.Rect);
        App.Advance(2);
        Assert.Equal(3, Recipes.CountActive);
        Assert.Equal(0, Wallet.Count(feed));
        Assert.Equal(cash - price, Wallet.cash);
    }

    /// <summary>If the card disappeared earlier, the other cards would move under the pointer.</summary>
    [Fact]
    public void UsedUpGoldenFeedKeepsItsCardUntilThePanelCloses()
    {
        var panel = StartWithPanel(feed: 3, wallet =>
        {
            wallet.level = 8;
            wallet.items[GlobalConfigs.Instance.items.goldenFeed!.itemId] = 1;
        });
        var cows = GetPositions(panel.Animals);
        App.Drag(steps: 6, App.Center(panel.Tools.Last().Rect), cows[0]);
        App.Advance(1);
        Assert.Equal(2, panel.Tools.Count());
        Assert.Equal(cows, GetPositions(panel.Animals));
        // Golden feed is an award of the season, so a click on its empty card opens the season's screen.
        App.Click(panel.Tools.Last().Rect);
        App.Until(() => Top is SeasonPassScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        OpenPanel<AnimalsScreen>(Cowshed);
        Assert.Single(panel.Tools);
    }

    [Fact]
    public void RepeatedClicksBuyOnlyOneAnimal()
    {
        var panel = StartWithCoinsForAnAnimal();
        int money = Wallet.money, price = Recipes.UpgradeCost.amount;
        ClickAndWait(panel.GetSlotToBuy()!.Rect);
        Assert.Equal(money, Wallet.money);
        Assert.Equal($"{price}", panel.BuyTooltip.BuyButton.Price);
        var buy = App.Center(panel.BuyTooltip.BuyButton.Rect);
        for (int i = 0; i < 4; i++)
        {
            App.Click(buy);
            App.Advance(.1f);
        }
        App.Advance(1);
        Assert.Equal(4, Recipes.slotCount);
        Assert.Equal(money - price, Wallet.money);
        // The panel offers the next animal.
        Assert.Equal(5, panel.Animals.Count());
    }

    /// <summary>The button that buys the animal has disappeared before the second click, which therefore hits the land behind it.</summary>
    /// <param name="pause">The time between the clicks, in seconds.</param>
    [Theory]
    [InlineData(.32f), InlineData(.45f)]
    public void SecondClickAfterBuyingAnAnimalLeavesThePanelOpen(float pause)
    {
        var panel = StartWithCoinsForAnAnimal();
        ClickAndWait(panel.GetSlotToBuy()!.Rect);
        var buy = App.Center(panel.BuyTooltip.BuyButton.Rect);
        App.Click(buy);
        App.Advance(pause);
        App.Click(buy);
        App.Advance(1.5f);
        Assert.Equal(4, Recipes.slotCount);
        Assert.Same(panel, Top);
    }

    [Fact]
    public void PressBesideAPanelDoesNothingAfterThePanelHasClosed()
    {
        var mill = FindBuilding<ManufactureEntityBehaviour>("feedMill");
        OpenPanel<AnimalsScreen>(Cowshed);
        App.Press(GetScreenPosition(mill));
        App.Advance(.1f);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
        App.Release();
        App.Advance(1.5f);
        Assert.IsType<MainScreen>(Top);
    }

    Vector2[] GetPositions(IEnumerable<AnimalUIItemView> animals) => [.. animals.Select(animal => App.Center(animal.Rect))];

    /// <summary>Restarts the game with this much feed, and opens the panel.</summary>
    AnimalsScreen StartWithPanel(int feed, Action<Inventory>? change = null)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.SetItems(feed, "feed");
            change?.Invoke(wallet);
        });
        return OpenPanel<AnimalsScreen>(Cowshed);
    }

    AnimalsScreen StartWithCoinsForAnAnimal() => StartWithPanel(feed: 3, wallet =>
    {
        wallet.level = 4;
        wallet.AddCoins(100);
    });
}
