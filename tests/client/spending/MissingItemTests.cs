/*
 * Checks what happens when a player lacks something that an action costs. Most tests start a
 * request, through UserGlobal.EnsureEnough or by showing NotEnoughResourcesPopup with their own
 * data, and keep the task it returns. They then advance the app until the popup is open, click or
 * close it, and await the task: true means that the action may go on, false that it may not. The
 * last two tests look at the rows of NeedResourcesPopup and ExpeditionResourcesPopup instead.
 * Wallet shows the live inventory, so amounts are copied into locals before anything is bought.
 */
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using static Corvane.Gui.Spending.NotEnoughResourcesPopup;
using Offer = Corvane.Gui.Spending.NotEnoughResourcesPopup.ScreenType;

namespace Corvane.Client.Tests;

/// <summary>Tests the popups that sell what the player lacks for something.</summary>
public sealed class MissingItemTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>The button that buys what is missing. It is the last one, on the right.</summary>
    static BlockButton BuyButton => Top.Object.AllBelow<BlockButton>().ToArray()[^1];

    [Fact]
    public void MissingItemsAreBoughtOnceAndTheActionContinues()
    {
        // The player has enough coins, but no planks and too little wheat.
        ItemStack[] cost = [Goods("plank", 3), Goods("wheat", 8), ItemStack.Money(100)];
        // The price covers only what is missing now, so it must be read before the purchase fills
        // the wallet.
        int cash = Wallet.cash, price = SharedUtils.GetMissingCashCost(cost);
        var answer = UserGlobal.EnsureEnough(cost, LocationType.Farm);
        App.Advance(1);
        var popup = Top;
        // The cost has three stacks, but the coins are covered, which leaves rows for planks and
        // wheat.
        Assert.Equal(2, CountItems());
        float height = popup.Object.GetBelow<Popup>()!.Rect.Size.Y;

        var buyButton = BuyButton.Rect;
        App.Click(buyButton);
        // The second click hits the same spot while the popup closes. If it bought again, the cash
        // below would drop by more than one price.
        App.Click(App.Center(buyButton));
        Assert.True(App.Await(answer));
        // The popup has kept its contents and its size while it was closing.
        Assert.Equal(2, CountItems());
        Assert.Equal(height, popup.Object.GetBelow<Popup>(inactive: true)!.Rect.Size.Y);
        Assert.Equal(cash - price, Wallet.cash);
        // The request only makes sure that the cost is covered. The 100 coins and the goods are
        // still in the wallet afterwards, for the action itself to spend.
        Assert.True(Wallet.Enough(cost));
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);

        int CountItems() => popup.Object.AllBelow<NeedItemStackFull>().ToArray().Length;
    }

    [Fact]
    public void PlayerWithTooFewDiamondsBuysNothing()
    {
        int cash = Wallet.cash;
        var answer = UserGlobal.EnsureEnough([Goods("plank", 500)], LocationType.Farm);
        App.Advance(1);
        // The 500 planks cost more diamonds than the player has, so this click leads to an offer
        // of diamonds instead of a purchase.
        ClickAndWait(BuyButton.Rect);
        Assert.Equal(Offer.NotEnoughCash, Assert.IsType<NotEnoughResourcesPopup>(Top).NotEnoughScreenType);
        App.Press(Key.Escape);
        Assert.False(App.Await(answer));
        Assert.Equal(cash, Wallet.cash);
        Assert.Equal(0, Wallet.Count(Goods("plank", 1)));
    }

    /// <summary>A player who buys planks for a house first might not have the coins for the house afterwards.</summary>
    [Fact]
    public void MissingCoinsAreOfferedBeforeMissingItems()
    {
        int cash = Wallet.cash;
        // Exactly one coin is missing, and the planks come first in the list. EnsureEnough still
        // asks for the coins first, whereas a popup shown directly goes by the first missing
        // stack.
        var answer = UserGlobal.EnsureEnough([Goods("plank", 2), ItemStack.Money(Wallet.money + 1)], LocationType.City);
        App.Advance(1);
        Assert.Equal(Offer.NotEnoughMoney, Assert.IsType<NotEnoughResourcesPopup>(Top).NotEnoughScreenType);
        App.Press(Key.Escape);
        Assert.False(App.Await(answer));
        // Gives a second popup, for the planks, time to appear. Refusing the coins must end the
        // whole request.
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(cash, Wallet.cash);
    }

    [Fact]
    public void NothingIsOfferedThatThePlayerHasOrGetsSoon()
    {
        var had = Show(new([ItemStack.Money(300)], withInventory: true));
        Assert.True(App.Await(had));
        // Without the inventory, the coins that the player owns don't count, so even a single coin
        // is missing here. The answer is false because the timeout is so near.
        var soon = Show(new([ItemStack.Money(1)], withInventory: false, timeout: Timestamp.Now + Duration.Seconds(2)));
        Assert.False(App.Await(soon));
        Assert.IsType<MainScreen>(Top);

        // This offer closes just before the player gets the planks without paying.
        var later = Show(new([Goods("plank", 3)], withInventory: true, timeout: Timestamp.Now + Duration.Seconds(10)));
        App.Advance(1);
        Assert.False(later.IsCompleted);
        Game.Pass(Duration.Seconds(9));
        // Nothing in the test closes this popup, so the false answer has to come from the offer
        // running out.
        Assert.False(App.Await(later, limit: 1));
    }

    /// <summary>
    /// The order of the stacks matters: plank before ruby gives the default offer without a button,
    /// ruby before plank gives the ruby offer with one.
    /// </summary>
    [Fact]
    public void FirstMissingItemDecidesWhatIsOffered()
    {
        var plank = Goods("plank", 1);
        var ruby = ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 1);
        var goldenFeed = ItemStack.SpecialItem(GlobalConfigs.Instance.items.goldenFeed, 1);
        var compass = ItemStack.SpecialItem(ArchitectureBureauData.Instance.goldCompass, 1);
        AssertOffer(Offer.Default, plank, Goods("brick", 1));
        // The popup can't sell all missing items, because rubies are not for sale. So it has no buy button.
        AssertPopup(Offer.Default, hasButton: false, plank, ruby);
        AssertOffer(Offer.Default, ItemStack.ExpeditionEnergy(40));
        AssertOffer(Offer.NotEnoughMoney, ItemStack.Money(5000));
        AssertOffer(Offer.NotEnoughCash, ItemStack.Cash(5000));
        AssertOffer(Offer.NotEnoughRuby, ruby, plank);
        AssertOffer(Offer.NotEnoughGoldenFeed, goldenFeed);
        AssertOffer(Offer.NotEnoughCompasses, compass);

        void AssertOffer(Offer offer, params ItemStack[] needs) => AssertPopup(offer, hasButton: true, needs);

        void AssertPopup(Offer offer, bool hasButton, params ItemStack[] needs)
        {
            var answer = Show(new(needs, withInventory: true));
            App.Advance(.6f);
            var popup = Assert.IsType<NotEnoughResourcesPopup>(Top);
            Assert.Equal(offer, popup.NotEnoughScreenType);
            Assert.Equal(hasButton, popup.Object.GetBelow<BlockButton>() != null);
            // Each popup is closed and its answer awaited, so that the next check doesn't find the
            // previous popup on top.
            popup.Close();
            Assert.False(App.Await(answer));
        }
    }

    [Fact]
    public void MissingItemsCanBeBoughtOneByOne()
    {
        var opening = ScreenController.Screen<NeedResourcesPopup>().Show(new NeedResourcesPopup.PopupData([Goods("plank", 2), Goods("brick", 1)]));
        App.Await(opening);
        // The popup ignores clicks for a moment, in case of a double click.
        App.Advance(.6f);
        var planks = Top.Object.GetBelow<NeedItemStackFull>()!;
        App.Click(planks.Object.GetBelow<BlockButton>()!.Rect);
        App.Advance(.5f);
        // One click buys the whole row, here two planks. The amount in the argument of Count only
        // belongs to the stack that names the item.
        Assert.Equal(2, Wallet.Count(Goods("plank", 1)));
        Assert.Equal(0, Wallet.Count(Goods("brick", 1)));
        // The row of planks stays first after the purchase and only loses its button. The bricks
        // below it are still missing.
        Assert.Null(Top.Object.GetBelow<NeedItemStackFull>()!.Object.GetBelow<BlockButton>());
    }

    [Fact]
    public void PopupShrinksWhenEverythingHasArrived()
    {
        ExpeditionResourcesPopup.Show(new([Goods("plank", 1)])).Forget();
        App.Advance(1);
        var popup = Top.Object.GetBelow<Popup>()!.Rect;
        // The number keeps the old height, while the rect is read again after the popup has
        // changed.
        float height = popup.Height;
        // The plank arrives without a click in the popup, which must notice the change by itself.
        new Inventory.Buy { stacks = [Goods("plank", 1)], location = LocationType.Main }.Run();
        App.Advance(.2f);
        // The row of missing items has disappeared.
        Assert.InRange(popup.Height, 200, height - 150);
    }

    static ItemStack Goods(string name, int amount) => ItemStack.Item(GameData.All<ItemData>().First(item => item.name == name), amount);
}
