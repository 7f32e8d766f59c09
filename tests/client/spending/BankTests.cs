/*
 * Plays through purchases in the bank, from the counters on the main screen to the store's answer
 * and the delivery. The helpers at the end open the coin bank and answer the store, and they need
 * the main screen to be uncovered. Several tests restart the game or visit the bank twice, because
 * deliveries, offers and analytics must not be repeated or lost. Balances are read from the
 * current inventory at each use, so tests store the old amount before they buy.
 */
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players buy diamonds and coins with real money.</summary>
public sealed class BankTests : GameTests
{
    const string WelcomeOffer = "welcomeBasket";

    static int Money => Inventory.InstanceReadonly.money;
    static int Cash => Inventory.InstanceReadonly.cash;

    [Fact]
    public void CoinsAreDeliveredAfterAConfirmation()
    {
        // The smallest package contains 2000 coins.
        int before = Money, after = Money + 2000;
        ChooseSmallestPackage(isConfirmed: false);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal(before, Money);
        // The next purchase starts at the coin counter of the main screen, so the bank must be
        // closed first.
        App.Await(ScreenController.Instance.CloseAllScreens());

        ChooseSmallestPackage(isConfirmed: true);
        Game.TakePurchase();
        Assert.Equal(after, Money);
        Assert.False(IAPManager.Instance.IsWaitForPurchaseResult);

        // A restart doesn't deliver the purchase again.
        Game.RestartLater(Duration.Zero);
        // A repeated delivery would need some time to appear, so the checks don't follow the
        // restart at once.
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(after, Money);
    }

    [Fact]
    public void WelcomeOfferIsSoldOnceToPlayersWhoNeverPaid()
    {
        // The bank shows the offer from level 8 on.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(HasWelcomeOffer);
        // An offer that opened by itself would cover the main screen within this time.
        App.Advance(2);
        // The offer doesn't open automatically. The player finds it in the bank.
        Assert.IsType<MainScreen>(Top);
        var counter = MainScreen.Instance!.Part<CashCount>();
        Assert.True(counter.HasNewOffer);
        ClickAndWait(counter.Rect);
        Assert.False(counter.HasNewOffer);

        // The offer contains 60 diamonds.
        int cash = Cash;
        // Single also fails if the bank shows the offer twice.
        Game.Buy(((BankScreen)Top).Offers.Single(card => card.Data.name == WelcomeOffer).BuyButton.Rect);
        Assert.Equal(cash + 60, Cash);

        Game.RestartLater(Duration.Zero);
        // Offers can become active some time after a restart. An immediate check could pass only
        // because the offer isn't there yet.
        App.Advance(3);
        Assert.False(HasWelcomeOffer());
    }

    /// <summary>The card of an offer shows the offer's icon, or a seller if it has none.</summary>
    [Theory]
    [InlineData("goldenFeed", BankType.Cash, "goldenFeed")]
    [InlineData("", BankType.Cash, "jeff")]
    [InlineData("", BankType.Money, "william")]
    public void OfferShowsItsIconInsteadOfTheSeller(string icon, BankType bank, string picture)
    {
        var offer = new BankOfferPromoData { icon = new() { guid = icon }, bankType = bank, productId = "corvane.offer.welcome" };
        var card = new BankOfferPackage(new BankOfferPromoBehaviour(offer), _ => Task.CompletedTask, _ => Task.CompletedTask);
        string[] pictures = [.. card.Object.AllBelow<Image>().ToArray().Select(image => image.Sprite?.Name ?? "")];
        // Intersect drops the other images of the card. What remains must be exactly one picture,
        // so a card with both an icon and a seller fails too.
        Assert.Equal([picture], pictures.Intersect(["goldenFeed", "jeff", "william"]));
    }

    [Fact]
    public void CardsOfTheBankAreCountedOnceForEachVisit()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        // The button for more offers is used below, so more than one offer must be active.
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Count() > 1);
        using var log = new LogRecorder();
        for (int visits = 1; visits <= 2; visits++)
        {
            App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
            App.Advance(1);
            var bank = (BankScreen)Top;
            ClickAndWait(bank.MoreOffers!.Rect);
            int cards = bank.Offers.Count() + bank.Packages.Count();
            // The log covers both visits, so the expected number grows. With 8 cards, it is 8
            // after the first visit and 16 after the second. Cards that were visible before the
            // click on the button for more offers must not count again.
            Assert.Equal(visits * cards, log.FindAnalytics(nameof(DetailType.ViewPackage)).Length);
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    [Fact]
    public void PriceReturnsIfTheStoreIsUnavailable()
    {
        var button = OpenCoins().Packages.First().BuyButton;
        string price = button.Text;
        IAPManager.Instance.InitializeProvider(null);
        ClickAndWait(button.Rect);
        var message = Assert.IsType<MessageBoxPopup>(Top);
        // The button doesn't show the price while the message is open. It must return after the
        // message closes, or the player couldn't see the price for another attempt.
        Assert.NotEqual(price, button.Text);
        message.Close();
        App.Advance(1);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal(price, button.Text);
    }

    /// <summary>In the bank, the player gets not only diamonds, but also some of the missing planks.</summary>
    [Fact]
    public void MissingItemsAreCountedAgainAfterTheBank()
    {
        var plank = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "plank"), 1);
        // Without diamonds, the player can't pay for the planks, so the buy button leads to the
        // bank.
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Cash)] }.WaitForServerApprove());
        // The result arrives only when the popup is finished, so the task is kept and awaited
        // after the second click.
        var answer = ScreenController.Screen<NeedResourcesPopup>()
            .Show(new NeedResourcesPopup.PopupData([plank.WithAmount(5)]))
            .WaitForResult<NeedResourcesPopup, bool>();
        var buyButton = WaitFor<NeedResourcesPopup>().BuyButton;
        App.Click(buyButton.Rect);
        Game.VisitBank(ItemStack.Cash(100), plank.WithAmount(4));

        // The bank has delivered 4 of the 5 planks, so this is the price of the last one. The
        // popup, which opened when all 5 were missing, must show the new price.
        int price = SharedUtils.GetMissingCashCost([plank.WithAmount(5)]);
        Assert.Equal($"{price}", buyButton.Price);
        App.Click(buyButton.Rect);
        Assert.True(App.Await(answer));
        Assert.Equal(100 - price, Cash);
        Assert.Equal(5, Inventory.InstanceReadonly.Count(plank));
    }

    static bool HasWelcomeOffer() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data.name == WelcomeOffer);

    /// <summary>Opens the bank with the coin counter.</summary>
    BankScreen OpenCoins()
    {
        ClickAndWait(MainScreen.Instance!.Part<MoneyCount>().Rect);
        return (BankScreen)Top;
    }

    /// <summary>Chooses the smallest package of coins, and answers whether to buy it.</summary>
    void ChooseSmallestPackage(bool isConfirmed)
    {
        App.Click(OpenCoins().Packages.First().BuyButton.Rect);
        // The store's question needs a moment to appear before it can be answered.
        App.Advance(.5f);
        App.AnswerStore(isConfirmed);
        App.Advance(1.5f);
    }
}
