/*
 * Drives the panels of pens, fields and factories with simulated clicks, drags and touches, then
 * compares what the panel shows with what the player's profile contains. A typical test prepares
 * the wallet in Game.RestartLater, opens a building through Open or Game.BuildBakery, and casts
 * Top to the panel it expects. Time passes in the game when a test advances App or calls
 * Game.GoTo, so the pauses between input and assertions decide which animations and requests have
 * finished. Entities belong to the running game: after a restart, a test has to look up its
 * building again before it reads recipes from it.
 */
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the panels of fields, pens and factories, for players who have played for some time.</summary>
public sealed class ProductionTests : FarmGameTests
{
    static CommonItems Items => GlobalConfigs.Instance.items;

    /// <summary>
    /// The pen starts with three slots, so the fourth tile, cows[3], is the one for sale. After the
    /// purchase there are four slots and five tiles, because the last tile offers the next animal.
    /// </summary>
    [Fact]
    public void FeedIsDraggedToEachAnimalAndTheNextOneIsBought()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 4;
            wallet.currency[CurrencyType.Money].Award(100, info: null);
        });
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        AnimalUIItemView[] cows = [.. screen.Animals];
        var feed = screen.Tools.First();
        // The pointer goes from the feed over the first two cows in one drag, so one gesture has
        // to start two recipes.
        App.Drag(6, App.Center(feed.Rect), App.Center(cows[0].Rect), App.Center(cows[1].Rect));
        App.Advance(1);
        // FileId.None marks an empty slot. Two slots are busy and the third is free, since the
        // drag ended on the second cow.
        Assert.Equal([false, false, true], pen.Recipes!.slots.Select(slot => slot.recipe == FileId.None));
        int money = Inventory.InstanceReadonly.money;
        App.Click(cows[3].Rect);
        App.Advance(.5f);
        // Compares the money as well as the price, to show that the click on the tile just opens
        // the tooltip and doesn't charge anything yet.
        Assert.Equal((money, $"{((RecipeHostAnimals)pen.Recipes).UpgradeCost.amount}"), (Inventory.InstanceReadonly.money, screen.BuyTooltip.BuyButton.Price));
        // The position is stored before the loop, because the button can disappear after the first
        // click while the later clicks still have to hit the same spot.
        var buy = App.Center(screen.BuyTooltip.BuyButton.Rect);
        // Four clicks at intervals of 0.1 seconds must buy one animal, not four: the slots go from
        // 3 to 4, and the money falls by 30 once.
        for (int i = 0; i < 4; i++)
        {
            App.Click(buy);
            App.Advance(.1f);
        }
        App.Advance(1);
        Assert.Equal(4, pen.Recipes.slotCount);
        Assert.Equal(money - 30, Inventory.InstanceReadonly.money);
        Assert.Equal(5, screen.Animals.Count());
    }

    [Fact]
    public void ClickOnTheFeedFeedsAnimalsUntilItRunsOut()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(2, "feed"));
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        // One click has to use both portions. The expected price is therefore the recipe's first
        // cost with its amount set to 2, and there is no reward, because the animals have just
        // begun to produce.
        StartedGame.Exchange(() =>
        {
            App.Click(screen.Tools.First().Rect);
            App.Advance(1);
        }, price: [pen.Recipes!.data.elements[0].cost[0].WithAmount(2)], reward: []);
        // A popup would offer to buy feed for the third cow.
        Assert.Equal((2, screen), (pen.Recipes.CountActive, Top));
    }

    /// <summary>If the card disappeared earlier, the other cards would move under the pointer.</summary>
    [Fact]
    public void UsedUpGoldenFeedKeepsItsCardUntilThePanelCloses()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 8;
            wallet.items[Items.goldenFeed!.itemId] = 1;
        });
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        // Positions are stored as values before the feed is used, so that the comparison after the
        // drag notices any cow that has moved on the screen.
        var cows = screen.Animals.Take(2).Select(cow => App.Center(cow.Rect)).ToArray();
        App.Drag(6, App.Center(screen.Tools.Last().Rect), cows[0]);
        App.Advance(1);
        // The golden feed was the player's only one and the first cow has eaten it, yet both cards
        // must still be there.
        Assert.Equal(2, screen.Tools.Count());
        Assert.Equal(cows, screen.Animals.Take(2).Select(cow => App.Center(cow.Rect)));
        // Golden feed is an award of the season, so a click on its empty card opens the season's screen.
        App.Click(screen.Tools.Last().Rect);
        App.Until(() => Top is SeasonPassScreen);
        // Closes the pen's panel along with the season's screen. Without this, the panel wouldn't
        // be opened anew and the empty card would have no occasion to go.
        App.Await(ScreenController.Instance.CloseAllScreens());
        Open(pen);
        // The panel object is reused when the pen is opened again, so the old variable shows the
        // new state: just the card of the ordinary feed is left.
        Assert.Single(screen.Tools);
    }

    /// <summary>The panel's tiles have no room for names. A tooltip shows the name of the selected crop, or of a locked crop under the pointer.</summary>
    [Fact]
    public void TooltipShowsTheNameUnderThePointer()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(3, "feed"));
        // Open<T> can't be used here, because it expects exactly one building of its type and the
        // farm has several fields.
        Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First().Tap();
        App.Advance(1.5f);
        ProductionItemView[] crops = [.. ((FarmScreen)Top).Tools];
        string wheat = Point(crops[0]);
        Assert.Contains("Wheat", wheat);
        Assert.Equal("Carrots Reach level 4 first", Point(crops[^1]));
        // The last crop is locked at this level. The click must leave the first crop selected, so
        // pointing at the second crop, which is neither selected nor locked, still gives the text
        // for wheat.
        App.Click(crops[^1].Rect);
        Assert.True(crops[0].IsChosen);
        Assert.Equal(wheat, Point(crops[1]));

        // The game restarts while the pointer is on a tile of the panel. Afterwards, tooltips must still appear.
        Game.RestartLater(Duration.Zero);
        Open<AnimalsEntityBehaviour>();
        var feed = ((AnimalsScreen)Top).Tools.First();
        Assert.EndsWith("Click to feed them all", Point(feed));
        App.Click(feed.Rect);
        App.Advance(1);
        // The click has fed the three animals with the three portions. With a count of 0 there is
        // nothing left to feed, so the hint about clicking must have gone from the tooltip.
        Assert.Equal((0, false), (feed.Tool!.Count, Point(feed).Contains("Click")));

        // Moves the pointer to the tile, lets a frame pass so that the tooltip can react, and
        // joins the texts of its live labels with spaces. Labels that aren't live are skipped, or
        // texts that the player can't see would end up in the result.
        string Point(ProductionItemView tile)
        {
            App.MoveTo(App.Center(tile.Rect));
            App.Frames();
            return string.Join(' ', Top.Object.GetBelow<ProductionItemTooltip>()!.Object.AllBelow<Label>().ToArray()
                .Where(label => label.Object.IsLive).Select(label => label.Text));
        }
    }

    [Fact]
    public void AllSlotsOfAQueueCanBeBoughtInThePanel()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Money].Award(2000, info: null);
            wallet.currency[CurrencyType.Cash].Award(50, info: null);
        });
        var bakery = Game.BuildBakery();
        var screen = (FactoryScreen)Top;
        // The counter runs in step with the factory: each round buys one slot and checks that the
        // count has grown by exactly one before the next round begins. MaxSlotCount ends the loop
        // when nothing is left to buy.
        for (int slotCount = bakery.Recipes!.slotCount; slotCount < bakery.Recipes.MaxSlotCount; slotCount++)
        {
            // While a slot can still be bought, the last tile of the queue is the offer for it.
            App.Click(screen.Queue.Last().Rect);
            App.Advance(.5f);
            App.Click(screen.BuyTooltip.BuyButton.Rect);
            App.Advance(1.5f);
            Assert.Equal(slotCount + 1, bakery.Recipes.slotCount);
        }
        // The first slot is shown in the machine, not in the queue. With every slot bought there
        // is no tile for an offer either, so the queue has one tile fewer than the factory has
        // slots.
        Assert.Equal(bakery.Recipes.slotCount - 1, screen.Queue.Count());
    }

    /// <summary>Players buy a slot to use it immediately. Only the second click of a double click is ignored, so that it hits nothing else.</summary>
    [Fact]
    public void BoughtSlotCanBeFilledImmediately()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Money].Award(2000, info: null);
            wallet.currency[CurrencyType.Cash].Award(50, info: null);
            wallet.items[Items.wheat!.itemId] += 10;
        });
        var bakery = Game.BuildBakery();
        var screen = (FactoryScreen)Top;
        int slotCount = bakery.Recipes!.slotCount;
        // Fills all slots that exist, so that the product made after the purchase can go nowhere
        // but into the new slot.
        for (int i = 0; i < slotCount; i++)
            App.Click(screen.MakeButton.Rect);
        App.Click(screen.Queue.Last().Rect);
        App.Advance(.5f);
        // Stored before the first click, because the second click of the double click has to hit
        // the same spot even if the button is gone by then.
        var buy = App.Center(screen.BuyTooltip.BuyButton.Rect);
        App.Click(buy);
        App.Advance(.1f);
        // Comes 0.1 seconds after the purchase and has to be ignored. The click on the make button
        // follows 0.15 seconds later, 0.25 seconds after the purchase, and has to work.
        App.Click(buy);
        App.Advance(.15f);
        App.Click(App.Center(screen.MakeButton.Rect));
        App.Advance(1);
        // The first number shows that the double click bought a single slot, the second that the
        // new slot was filled.
        Assert.Equal((slotCount + 1, slotCount + 1), (bakery.Recipes.slotCount, bakery.Recipes.queue.Count(entry => entry != null)));
    }

    /// <summary>The button that buys the slot has disappeared before the second click, which therefore hits the land behind it.</summary>
    /// <param name="pause">The time between the clicks, in seconds.</param>
    [Theory]
    [InlineData(.32f), InlineData(.45f)]
    public void SecondClickAfterBuyingASlotLeavesThePanelOpen(float pause)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 4;
            wallet.currency[CurrencyType.Money].Award(100, info: null);
        });
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        App.Click(screen.GetSlotToBuy()!.Rect);
        App.Advance(.6f);
        // Both clicks use this stored position. The button can't be asked for it later, since it
        // has disappeared when the second click comes.
        var buy = App.Center(screen.BuyTooltip.BuyButton.Rect);
        App.Click(buy);
        App.Advance(pause);
        App.Click(buy);
        App.Advance(1.5f);
        // Four slots mean that one was added to the initial three, and the same screen on top
        // means that the click on the land didn't close the panel.
        Assert.Equal((4, screen), (pen.Recipes!.slotCount, Top));
    }

    /// <summary>The player pays diamonds to finish the current product, and can add the next ones to the queue immediately.</summary>
    [Fact]
    public void NextProductCanBeStartedRightAfterASpeedup()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Cash].Award(50, info: null);
            wallet.SetItems(20, "wheat");
        });
        var bakery = Game.BuildBakery();
        var screen = (FactoryScreen)Top;
        App.Click(screen.MakeButton.Rect);
        App.Advance(1);
        App.Click(screen.Machine.SpeedupButton.Rect);
        App.Advance(.1f);
        // Checks the queue directly after each click, without advancing the time, so a new product
        // must be entered at once. The count starts at 1 because the product that was sped up has
        // already left the queue.
        for (int i = 1; i <= 2; i++)
        {
            App.Click(App.Center(screen.MakeButton.Rect));
            Assert.Equal(i, bakery.Recipes!.queue.Count(entry => entry != null));
        }
        // The click has interrupted the animation in which the queue moves up.
        var slot = screen.Queue.First();
        // An image that is still moving up would be away from the centre of its tile. Equal
        // centres show that it has arrived.
        Assert.Equal(App.Center(slot.Rect), App.Center(slot.Object.GetBelow<Image>()!.Rect));
        // While a request is running, the panel ignores clicks, and they don't reach the land behind it, either.
        using (screen.Lock())
        {
            App.Click(App.Center(screen.Tools.First().Rect));
            App.Advance(.1f);
        }
        App.Advance(1.5f);
        Assert.Same(screen, Top);
    }

    /// <summary>On a slow machine, the pointer moves far between two frames, so that it skips some animals.</summary>
    [Fact]
    public void DraggedFeedReachesAnimalsBetweenTwoPointerPositions()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(3, "feed"));
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        AnimalUIItemView[] cows = [.. screen.Animals];
        // A drag with 1 as its first argument, where other tests pass 6, takes the pointer from
        // the first cow to the third in one leap. The second cow is fed only if the panel examines
        // the path between the two positions.
        App.Drag(1, App.Center(screen.Tools.First().Rect), App.Center(cows[0].Rect), App.Center(cows[2].Rect));
        App.Advance(1);
        Assert.Equal(3, pen.Recipes!.CountActive);
    }

    /// <summary>On a touch screen, the player drags feed with one finger. Another finger touches the panel, moves a little and is lifted.</summary>
    [Fact]
    public void SecondFingerDoesntDropTheFeed()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(3, "feed"));
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        var cows = screen.Animals.Take(2).Select(cow => App.Center(cow.Rect)).ToArray();
        var tile = screen.Tools.First().Rect;
        // The first argument of Touch and Lift tells the fingers apart. Finger 1 takes the feed
        // and holds it over the first cow while finger 2 touches, moves and is lifted.
        App.Touch(1, App.Center(tile));
        App.Touch(1, cows[0]);
        App.Touch(2, tile.ScreenAt(.7f, .5f));
        App.Touch(2, tile.ScreenAt(.7f, .9f));
        App.Lift(2);
        // Finger 1 goes on after the other finger has left. The second cow is fed only if the feed
        // is still in the hand. Three portions are available, so a result of 2 comes from the cows
        // touched and not from a lack of feed.
        App.Touch(1, cows[1]);
        App.Lift(1);
        App.Advance(1);
        Assert.Equal(2, pen.Recipes!.CountActive);
    }

    [Fact]
    public void OnlyTheFeedThatIsMissingIsOffered()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.SetItems(2, "feed");
            wallet.currency[CurrencyType.Cash].Award(10, info: null);
        });
        var pen = Open<AnimalsEntityBehaviour>();
        var screen = (AnimalsScreen)Top;
        // The path starts at the feed and crosses three cows, but the player has two portions. The
        // third cow is what makes the popup appear.
        App.Drag(6, [App.Center(screen.Tools.First().Rect), .. screen.Animals.Take(3).Select(cow => App.Center(cow.Rect))]);
        // Waits until the popup is unlocked as well as visible, because a locked screen ignores
        // clicks.
        App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
        App.Advance(1);
        // Two of the three cows have been fed, so one portion of feed is missing.
        Assert.Equal(2, pen.Recipes!.CountActive);
        // The red number must be the shortage, 1, and not the 3 portions that the whole sweep
        // would have needed.
        Assert.Equal(CountPill.Red(1), Top.Object.GetBelow<CountPill>()!.Object.GetBelow<Label>()!.Text);
        // Both values are read before the purchase. The price is computed for one portion, the
        // first cost of the recipe.
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetCashCost([pen.Recipes.data.elements[0].cost[0]]);
        App.Click(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
        App.Advance(2);
        // Buying the portion also continues the interrupted sweep: the third cow is active and no
        // feed is left over. The player has paid for one portion only.
        Assert.Equal(
            (3, 0, cash - price),
            (pen.Recipes.CountActive, Inventory.InstanceReadonly.Count(pen.Recipes.data.elements[0].cost[0]), Inventory.InstanceReadonly.cash));
    }

    [Fact]
    public void OneSweepCollectsAllProductsThatFitIntoTheBarn()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Money].Award(1000, info: null);
            // The wallet stores the number of items and the occupied space separately, so both are
            // raised by 3.
            wallet.items[Items.wheat!.itemId] += 3;
            wallet.storage += 3;
        });
        var bakery = Game.BuildBakery();
        var screen = (FactoryScreen)Top;
        for (int i = 0; i < 2; i++)
            App.Click(screen.MakeButton.Rect);
        // Buys a third slot.
        App.Click(screen.Queue.Last().Rect);
        App.Advance(.5f);
        App.Click(screen.BuyTooltip.BuyButton.Rect);
        App.Advance(1);
        Assert.Equal(3, bakery.Recipes!.slotCount);
        // The third product is added by dragging the tool onto the machine rather than by a click,
        // so both ways of filling the queue are used.
        App.Drag(6, App.Center(screen.Tools.First().Rect), App.Center(screen.Machine.Rect));
        App.Advance(1);
        Assert.Equal(3, bakery.Recipes.queue.Count(entry => entry != null));

        // The barn has room for two products only.
        int limit = Inventory.InstanceReadonly.storageLimit;
        // After 20 minutes, the three products are ready. The milk fills the barn up to two
        // spaces: with a limit of 50 and 10 occupied, it would be 50 - 10 - 2 = 38 pieces.
        Game.RestartLater(Duration.Minutes(20), wallet =>
        {
            int more = limit - wallet.storage - 2;
            wallet.items[Items.milk!.itemId] = more;
            wallet.storage += more;
        });
        // The restart has replaced the scene, so the variable must get the new bakery.
        bakery = Open<FactoryEntityBehaviour>();
        FactoryReadyItemView[] goods = [.. ((FactoryScreen)Top).Shelf];
        // The sweep goes on to the fourth place of the shelf, past the three products, so that it
        // touches them all.
        App.Drag(6, App.Center(goods[0].Rect), App.Center(goods[3].Rect));
        App.Advance(1);
        // Of three products, two fit and one stays ready in the factory. The screen for a larger
        // barn opens because of the one that was left.
        Assert.Equal(2, Inventory.InstanceReadonly.Count(Items.bread));
        Assert.Equal(1, bakery.Recipes!.Ready);
        Assert.IsType<InventoryUpgradeScreen>(Top);
    }

    /// <summary>Until the server responds, the profile still contains the products, but each of them can be collected only once.</summary>
    [Fact]
    public void ProductsAreCollectedOnceWhileTheServerIsBusy()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.currency[CurrencyType.Money].Award(1000, info: null));
        Game.BuildBakery();
        for (int i = 0; i < 2; i++)
            App.Click(((FactoryScreen)Top).MakeButton.Rect);
        App.Advance(1);
        Game.RestartLater(Duration.Minutes(20));
        var bakery = Open<FactoryEntityBehaviour>();
        Assert.Equal(2, bakery.Recipes!.Ready);
        // The positions are stored before the first click, since collecting a product can change
        // the shelf while the test still has to click where the second one was.
        Vector2[] positions = [.. ((FactoryScreen)Top).Shelf.Take(2).Select(good => App.Center(good.Rect))];
        new ServerQuestion().Run();
        // Both clicks happen within the stall, so the second is handled before the server's answer
        // to the first can have changed the profile.
        App.Stall(() =>
        {
            foreach (var position in positions)
                App.Click(position);
        });
        App.Advance(2);
        // Nothing is left to collect and the barn has two breads, so no product was lost or
        // counted twice.
        Assert.Equal((0, 2), (bakery.Recipes.Ready, Inventory.InstanceReadonly.Count(Items.bread)));
    }

    /// <summary>The player takes a product, then speeds up the next. If the speedup were sent first, its product would take the barn's last space.</summary>
    [Fact]
    public void CollectedProductReachesTheBarnBeforeTheNextSpeedup()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.currency[CurrencyType.Money].Award(1000, info: null));
        var bakery = Game.BuildBakery();
        for (int i = 0; i < 2; i++)
            App.Click(((FactoryScreen)Top).MakeButton.Rect);
        App.Advance(1);
        // Restarts the game when one product is ready. The barn has room for just that product.
        int limit = Inventory.InstanceReadonly.storageLimit;
        // The restart comes one second after the first product is finished, when the second is
        // still being made. That gives the test something to collect and something to speed up.
        Game.RestartLater(bakery.Recipes!.FinishTime.TimeLeft + Duration.Seconds(1), wallet =>
        {
            wallet.currency[CurrencyType.Cash].Award(50, info: null);
            wallet.items[Items.milk!.itemId] += limit - wallet.storage - 1;
        });
        bakery = Open<FactoryEntityBehaviour>();
        var screen = (FactoryScreen)Top;
        App.Click(screen.Shelf.First().Rect);
        App.Advance(.2f);
        App.Click(screen.Machine.SpeedupButton.Rect);
        App.Advance(2);
        // Two breads get into a barn with one free space only if the collected one is stored
        // first. The empty factory shows that the second one was delivered too and isn't waiting
        // on the shelf.
        Assert.Equal((2, true), (Inventory.InstanceReadonly.Count(Items.bread), bakery.Recipes!.IsEmpty));
    }

    /// <summary>All factories share one panel. The player opens the dairy while bread is flying to the bakery's shelf.</summary>
    [Fact]
    public void FlyingProductStaysWithItsFactory()
    {
        // The restart must wait until the server has accepted the new buildings, or they might be
        // missing from the farm that is loaded afterwards.
        App.Await(new BuildFactories().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 5;
            wallet.SetItems(3, "wheat", "milk");
        });
        // The order matters here: BuildFactories creates the bakery first and the dairy second,
        // and the test names them by their index.
        FactoryEntityBehaviour[] factories = [.. Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>()];
        foreach (var factory in factories)
            new Recipes.AddRecipes { recipe = factory.Recipes!.data.elements[0], list = [new(factory.SceneId, 0)] }.Run();
        var (bakery, dairy) = (factories[0], factories[1]);
        Open(bakery);
        var screen = (FactoryScreen)Top;
        // At the time when the dairy finishes, the bread is finished too. After a further 0.2
        // seconds it is still flying, so its place on the shelf isn't ready yet.
        Game.GoTo(dairy.Recipes!.FinishTime);
        App.Advance(.2f);
        Assert.False(screen.Shelf.First().IsReady);
        App.Click(GetScreenPosition(dairy));
        // The panel is the same object for both factories, so the test has to wait for its Entity
        // to change and not for another screen.
        App.Until(() => screen.Entity == dairy && screen.active);
        Assert.DoesNotContain(screen.Object.AllBelow<Image>().ToArray(), image => image.Object.IsLive && image.Sprite?.Name == "bread");
        // The dairy's product must be ready at once. If the panel kept the state of the flying
        // bread, the first place would still be waiting here.
        Assert.True(screen.Shelf.First().IsReady);
        App.Advance(1);
        Open(bakery);
        Assert.True(screen.Shelf.First().IsReady);
    }

    /// <summary>The player opens the dairy while strawberries, sugar and vanilla are falling into the bakery's machine and queue.</summary>
    [Fact]
    public void FallingIngredientsStayWithTheirFactory()
    {
        App.Await(new BuildFactories().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 26;
            wallet.SetItems(8, "strawberry", "sugar", "vanilla");
        });
        App.Await(ScreenController.Instance.CloseAllScreens());
        FactoryEntityBehaviour[] factories = [.. Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>()];
        var (bakery, dairy) = (factories[0], factories[1]);
        Open(bakery);
        var screen = (FactoryScreen)Top;
        // Slot 0 is the machine and slot 1 the first tile of the queue, so ingredients fall into
        // both.
        for (int slot = 0; slot < 2; slot++)
            new Recipes.AddRecipes { recipe = bakery.Recipes!.data.elements[^1], list = [new(bakery.SceneId, slot)] }.Run();
        App.Frames(2);
        // Proves that ingredients are falling when the dairy is opened. Without it, the zeros
        // below would also be found if no animation had ever started.
        Assert.Equal(2, CountIngredients());
        App.Click(GetScreenPosition(dairy));
        App.Until(() => screen.Entity == dairy && screen.active);
        // Looks at 30 consecutive frames, because an ingredient whose fall begins later would
        // escape a single check.
        for (int i = 0; i < 30; i++)
        {
            Assert.Equal(0, CountIngredients());
            App.Frames();
        }

        // Counts the live images of the three ingredients in the queue's tiles and the machine.
        // The type argument UIComponent is needed because the machine has another type than the
        // tiles.
        int CountIngredients() => screen.Queue.Append<UIComponent>(screen.Machine).Sum(box =>
            box.Object.AllBelow<Image>().ToArray().Count(image => image.Object.IsLive && image.Sprite?.Name is "strawberry" or "sugar" or "vanilla"));
    }

    [Fact]
    public void FactoryCanBeUpgraded()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 11;
            wallet.currency[CurrencyType.Money].Award(1000, info: null);
            wallet.SetItems(1, "paper");
        });
        var bakery = Game.BuildBakery();
        ScreenController.Screen<UpgradesScreen>().Show(bakery).Forget();
        App.Advance(1);
        // The second upgrade is still locked, so the first one stays selected.
        var screen = (UpgradesScreen)Top;
        App.Click(screen.Upgrades.ElementAt(1).Rect);
        Assert.Equal(Tone.Leaf, screen.UpgradeButton.Tone);
        // The entry levels[1] holds the cost of the step from level 1 to level 2, so this is the
        // price that the click must take.
        StartedGame.Exchange(() =>
        {
            App.Click(screen.UpgradeButton.Rect);
            App.Advance(1);
        }, price: ((FactoryRecipesData)bakery.Recipes!.data).levels[1].cost!, reward: []);
        Assert.Equal(2, bakery.Level);
        // Besides the factory's level, the chosen upgrade for Exp has its own count of steps,
        // which must have gone from 0 to 1.
        Assert.Equal(1,
            Recipes.InstanceReadonly.GetUpgradeSteps(bakery.Recipes!.data, bakery.Recipes.data.upgrades!.GetUpgrade(RecipesUpgradeType.Exp)!.fileId));
        Assert.IsType<FactoryScreen>(Top);

        // The player has no paper left for the next upgrade, so the upgrade button isn't green any more.
        ScreenController.Screen<UpgradesScreen>().Show(bakery).Forget();
        App.Advance(1);
        Assert.Equal(Tone.Milk, screen.UpgradeButton.Tone);
    }

    [Fact]
    public void DoorOfABusyFactoryIsSometimesOpen()
    {
        var bakery = Game.BuildBakery();
        var (camera, door) = (WorldController.Instance!.CameraController, bakery.View!.FindPart("door")!);
        // An idle bakery must keep its door shut, so none of ten returns may find it open.
        Assert.Equal(0, Returns(10));
        App.Click(((FactoryScreen)Top).MakeButton.Rect);
        // The state of the door varies from one return to the next. With 40 returns, the range
        // from 1 to 39 demands that it was open at least once and shut at least once.
        Assert.InRange(Returns(40), 1, 39);

        // Moves the camera away from the bakery and back several times. Returns how often the bakery's door was open afterwards.
        int Returns(int times) => Enumerable.Range(0, times).Count(_ =>
        {
            // The two frames at the distant position let the game notice that the camera has left
            // before it comes back.
            camera.SetCameraPosition(bakery.Object.WorldPosition + new Vector3(40, 0, 0));
            App.Frames(2);
            camera.SetCameraPosition(bakery.Object.WorldPosition);
            App.Advance(.3f);
            return door.Rotation != Quaternion.Identity;
        });
    }

    [Fact]
    public void CompostAndDiamondsAreOfferedOnlyUntilACropIsRipe()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.items[Items.organic!.itemId] = 1;
            wallet.storage++;
        });
        var fields = Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().ToArray();
        // Chooses the usable crop that grows longest; locked ones count as 0 and lose. The crop
        // has to be still unripe after the compost, so that diamonds can finish it.
        var carrot = fields[0].Recipes!.data.elements.MaxBy(recipe => recipe.CanUse ? recipe.duration.value : 0)!;
        // Sows every field in one request, so that the panel finds another growing field when the
        // first is finished.
        new Recipes.AddRecipes { recipe = carrot, list = [.. fields.Select(field => new Recipes.BuildingSlotInfo(field.SceneId, 0))] }.Run();
        App.Advance(1);
        ScreenController.Screen<FarmScreen>().Show(fields[0]).Forget();
        App.Advance(1);
        var before = fields[0].Recipes!.FinishTime;
        App.Click(((FarmScreen)Top).Tools.First().Rect);
        App.Advance(1);
        // The compost must bring the finish closer by a limited amount. The crop isn't ripe yet,
        // and the single compost has been used.
        Assert.InRange((before - fields[0].Recipes!.FinishTime).value, 60, 1800);
        Assert.Equal(0, Inventory.InstanceReadonly.Count(Items.organic));
        // The player finishes the crop with diamonds, and the panel changes to the next field.
        App.Click(Scene.UI.Object.GetBelow<SpeedupTooltip>()!.Button.Rect);
        App.Advance(1);
        Assert.True(fields[0].Recipes!.Finished);
        Assert.NotSame(fields[0], ((FarmScreen)Top).Entity);

        // The next field ripens while its panel is open. Compost is useless now, so the panel offers the sickle instead.
        Game.GoTo(((FarmScreen)Top).Entity.Recipes!.FinishTime + Duration.Minutes(1));
        App.Advance(1);
        // Single also checks that the sickle is the one tool left, so neither compost nor anything
        // else is offered beside it.
        Assert.IsType<CollectItemProductionTool>(((FarmScreen)Top).Tools.Single().Tool);
    }

    /// <summary>The player answers the question about the payment only after the price has fallen.</summary>
    [Fact]
    public void SpeedupCostsThePriceAtTheTimeOfTheConfirmation()
    {
        App.Await(new BuildFactories().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
            foreach (var item in GameData.All<ItemData>())
                wallet.items[item.itemId] = 5;
        });
        // With this setting, spending diamonds opens ApprovePurchaseScreen first. The test needs
        // that question, because the price changes while it is open.
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        var (due, paid) = (new List<string>(), new List<string>());
        foreach (string name in (string[])["Field", "cowshed", "bakery"])
        {
            var building = Scene.PlayerMap.PlayerEntities.OfType<ProductionEntityBehaviour>().First(building => building.Data.name == name);
            // The longest usable recipe leaves the most time, so that the price can fall clearly
            // before two minutes remain.
            var recipe = building.Recipes!.data.elements.Where(recipe => recipe.CanUse).MaxBy(recipe => recipe.duration.value)!;
            new Recipes.AddRecipes { recipe = recipe, list = [new(building.SceneId, 0)] }.Run();
            Open(building);
            // A pen has several animals, so one must be selected before there is a tooltip with a
            // speedup button.
            if (Top is AnimalsScreen pen)
            {
                App.Click(pen.Animals.First().Rect);
                App.Advance(.5f);
            }
            App.Click(Top switch
            {
                AnimalsScreen animals => animals.SpeedupTooltip!.Button.Rect,
                FactoryScreen factory => factory.Machine.SpeedupButton.Rect,
                _ => Scene.UI.Object.GetBelow<SpeedupTooltip>()!.Button.Rect,
            });
            App.Until(() => Top is ApprovePurchaseScreen { Locked: false });
            var finish = building.Recipes.FinishTime;
            int before = SharedUtils.GetSpeedupCashCost(finish);
            // Lets time pass while the question is open. For a recipe of 30 minutes, the question
            // would appear with nearly 30 minutes left, and the answer would come with about 2.
            Game.GoTo(finish - Duration.Minutes(2));
            App.Advance(1);
            int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetSpeedupCashCost(finish);
            // Makes sure that the price really differs. Otherwise, paying the old price would give
            // the same result as paying the new one.
            Assert.True(price < before);
            App.Click(((ApprovePurchaseScreen)Top).SpendButton.Rect);
            App.Advance(1);
            due.Add($"{name}: {price}");
            paid.Add($"{name}: {cash - Inventory.InstanceReadonly.cash}");
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
        // Compares the lists after all three buildings, so that a failure shows by name which of
        // them charged a wrong price.
        Assert.Equal(due, paid);
    }

    [Fact]
    public async Task RefusedSowingIsUndoneOnTheFieldAndInTheCounter()
    {
        var field = Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        var wheat = field.Recipes!.data.elements[0];
        var batch = new ProductionEntityRecipeBatching();
        var answer = new TaskCompletionSource();
        // Append shows the change before anything is sent: the field displays its progress and the
        // counter falls by 100.
        batch.Append(field, slotId: 0, wheat, [ItemStack.Money(-100)]);
        App.Advance(.5f);
        // Read after Append, so the 100 coins are already missing. If the counter went from 300 to
        // 200, this is 200, and the refusal must bring it back to 300.
        int money = FakeInventory.Money;
        Assert.NotNull(field.Object.GetBelow<PrefabProgressBehaviour>());
        // The answer is a task that the test completes itself, so the batch stays in the state
        // between sending and response for as long as the assertions need.
        var sending = batch.Apply(_ => answer.Task);
        // The change is already being sent. The batch remembers it until the server has responded, so that the field isn't sown twice.
        Assert.True(batch.Contains(field, 0));
        Assert.Equal(0, batch.Length);
        answer.SetException(new InvalidOperationException());
        // Apply passes the server's failure on to its caller. The assertions that follow need this
        // await, because the batch undoes the change before the task ends.
        await Assert.ThrowsAsync<InvalidOperationException>(() => sending);
        Assert.False(batch.Contains(field, 0));
        Assert.Null(field.Object.GetBelow<PrefabProgressBehaviour>());
        Assert.Equal(money + 100, FakeInventory.Money);
    }

    [Fact]
    public void PressBesideAPanelDoesNothingAfterThePanelHasClosed()
    {
        var mill = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        Open<AnimalsEntityBehaviour>();
        // The pointer goes down beside the panel, on the mill, and is released only after Escape
        // has closed the panel. Press and release together must not count as a click on the mill.
        App.Press(GetScreenPosition(mill));
        App.Advance(.1f);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
        App.Release();
        // Waits as long as Open does, so that a panel opened by mistake would have had the time to
        // appear.
        App.Advance(1.5f);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>
    /// Opens the only building of a type and returns it, so that the test can compare its recipes
    /// with the panel. Single throws if the farm has none or several; in that case, pick the entity
    /// and call the other overload.
    /// </summary>
    T Open<T>() where T : ProductionEntityBehaviour
    {
        var entity = Scene.PlayerMap.PlayerEntities.OfType<T>().Single();
        Open(entity);
        return entity;
    }

    /// <summary>
    /// Taps the building and waits 1.5 seconds for its panel. Callers cast Top directly afterwards,
    /// so a shorter wait could leave them with the previous screen.
    /// </summary>
    void Open(ProductionEntityBehaviour entity)
    {
        entity.Tap();
        App.Advance(1.5f);
    }

    /// <summary>
    /// Places two finished factories on the map as a request, so that they are part of the profile
    /// and survive a restart. Tests rely on the order of the two calls, bakery before dairy, when
    /// they take the factories by index.
    /// </summary>
    sealed class BuildFactories : Module<PlayerMap>.Request
    {
        protected override void Process(PlayerMap map)
        {
            map.Spawn(GlobalConfigs.Instance.entities.bakery, 8, 5, flip: false, spawnBuilt: true);
            map.Spawn(GlobalConfigs.Instance.entities.milkFactory, 12, 5, flip: false, spawnBuilt: true);
        }
    }
}
