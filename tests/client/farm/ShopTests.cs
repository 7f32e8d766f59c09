/*
 * Drives the farm's shop through simulated clicks and checks the texts, prices and popups that
 * result. Most tests first set the player's level, coins or population, then open a page of the
 * shop, choose an offer and look at the placing tool or the topmost screen. Two tests bypass part
 * of this path: one puts a card straight onto the main screen, and one raises the population with
 * its own request. State must be prepared before the shop opens, because the assertions depend on
 * what it shows then.
 */
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what the shop for objects on the farm shows, and what it does if the player can't buy an object.</summary>
public sealed class ShopTests : EditingGameTests
{
    static DecorData HayBale => GameData.All<DecorData>().Single(decor => decor.name == "hayBale");

    [Fact]
    public void OpenScreenFitsIntoANarrowerWindow()
    {
        // The centre of the close button may be at most at x = 960 - 20 = 940. The shop is opened
        // before the resize, so this covers the layout of a screen that is already open.
        const int width = 960, margin = 20;
        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        App.Resize(width, 640);
        App.Advance(1);
        var closeButton = Top.Object.GetBelow<RoundButton>()!;
        Assert.InRange(App.Center(closeButton.Rect).X, 0, width - margin);
    }

    [Fact]
    public void CardShowsHowManyPensThePlayerCanOwnAtTheCurrentLevel()
    {
        var pens = GlobalConfigs.Instance.entities.cowshed.perInstanceData;
        var last = pens[^1];
        // The population suffices for the last pen, so only the level holds it back. If that pen
        // needs level 10, the player gets level 9.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = last.requiredLevel - 1, people: last.requiredPopulation);
        OpenShop("animals");
        var labels = Offer("cowshed").Object.AllBelow<Label>().ToArray().Where(label => label.Object.IsLive);
        // The player already has one pen. The last one needs one more level.
        Assert.Contains($"1/{pens.Length - 1}", labels.Select(label => label.Text));
    }

    /// <summary>The player can get the decoration only from the season, so its card has no requirement.</summary>
    [Fact]
    public void CardOfASeasonAwardShowsOnlyItsNameAndTheWayToTheSeason()
    {
        var award = new AwardedDecorItem(HayBale, AwardedDecorItem.AwardType.SeasonPass);
        var card = MainScreen.Instance!.Object.AddChild(new ShopEntityItemView(award));
        App.Frames();
        var texts = card.Object.AllBelow<Label>().ToArray().Select(label => label.Text).Where(text => text != "");
        // The comparison covers order and number, so any further text that isn't empty, such as a
        // price, fails the test.
        Assert.Equal([$"{HayBale.caption}", "Season prize"], texts);
    }

    [Fact]
    public void ToolShowsEveryItemOfAPrice()
    {
        GetRich();
        // The price is changed in this shared data object, so the check of the usual price must
        // run first.
        var copy = HayBale.GetPerInstanceData(0);
        var usualPrice = copy.shopCost;
        AssertToolShows($"{usualPrice.Single().amount}", listedItems: 0);
        // All objects cost a single item, so the test adds another one to a price.
        copy.shopCost = [.. usualPrice, ItemStack.Item(GlobalConfigs.Instance.items.wheat!, 4)];
        // With two items, the button's price is empty and the tool lists both. A single item
        // appears only as an amount on the button.
        AssertToolShows("", listedItems: 2);

        void AssertToolShows(string priceOnButton, int listedItems)
        {
            OpenShop("decor");
            ChooseInShop("hayBale");
            Assert.Equal(priceOnButton, Tool.ApplyButton.Price);
            Assert.Equal(listedItems, Tool.Object.AllBelow<ItemStackView>().ToArray().Length);
            // Cancelling buys nothing, so the next call is again offered the first hay bale, whose
            // price the test changes.
            ClickAndWait(Tool.CancelButton.Rect);
        }
    }

    [Fact]
    public void PurchaseWithoutEnoughCoinsOffersSome()
    {
        int price = GlobalConfigs.Instance.entities.bakery.GetPerInstanceData(0).shopCost.Single().amount;
        // The player is exactly one coin short.
        Game.RestartLater(Duration.Zero, wallet => wallet.currency[CurrencyType.Money].count = price - 1);
        OpenShop("factories");
        ChooseInShop("bakery");
        StartedGame.Exchange(() =>
        {
            ClickAndWait(Tool.ApplyButton.Rect);
            Assert.IsType<NotEnoughResourcesPopup>(Top);
            Game.VisitBank();
        }, price: [], reward: []);
        Assert.Empty(Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>());
    }

    [Fact]
    public void ShopExplainsWhyADecorationIsLocked()
    {
        GetRich();
        OpenShop("decor");
        var shop = (ShopScreen)Top;
        var locked = shop.Offers.Last(offer => !offer.CanTake);
        // Scrolls to the end of the page, where the locked decorations are.
        locked.Object.GetAbove<ScrollView>()!.Value = default;
        App.Frames(2);
        ClickAndWait(locked.Rect);
        Assert.IsType<PopulationLimitScreen>(Top).Close();
        App.Advance(1);
        // The same instance must be on top again, so a newly opened shop would not pass.
        Assert.Same(shop, Top);
        Assert.False(shop.Locked);
    }

    [Fact]
    public void CounterIncludesWhatNewCitizensUnlockUntilThePlayerHasSeenIt()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 5);
        var newOffers = MainScreen.Instance!.ShopButton.Object.GetBelow<NotifyCounter>()!;
        // Read after the restart at level 5, so the later difference comes only from the
        // population.
        int before = newOffers.Count;
        App.Await(new UnlockDairy().WaitForServerApprove());
        Assert.Equal(before + 1, newOffers.Count);

        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        // Each tab is opened once, since the counter must reach zero only after the player has
        // seen the offers.
        foreach (var tab in Top.Object.AllBelow<ShopTab>().ToArray())
            ClickAndWait(tab.Rect);
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.Equal(0, newOffers.Count);
    }

    /// <summary>Raises the population to the number that unlocks the dairy.</summary>
    sealed class UnlockDairy : Module<PlayerCity>.Request
    {
        protected override void Process(PlayerCity city) => city.population = 20;
    }
}
