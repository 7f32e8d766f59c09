using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players buy diamonds and coins with real money.</summary>
public sealed class BankTests : GameTests
{
    static int Money => Inventory.InstanceReadonly.money;

    [Fact]
    public void CoinsAreDeliveredAfterAConfirmation()
    {
        int money = Money;
        Choose(answer: 1);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal(money, Money);
        App.Await(ScreenController.Instance.CloseAllScreens());

        Choose(answer: 0);
        Game.TakePurchase();
        Assert.Equal(money + 2000, Money);
        Assert.False(IAPManager.Instance.IsWaitForPurchaseResult);

        // A restart doesn't deliver the purchase again.
        Game.RestartLater(Duration.Zero);
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(money + 2000, Money);
    }

    [Fact]
    public void WelcomeOfferIsSoldOnceToPlayersWhoNeverPaid()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data.name == "welcomeBasket"));
        App.Advance(2);
        // The offer doesn't open automatically. The player finds it in the bank.
        Assert.IsType<MainScreen>(Top);
        int cash = Inventory.InstanceReadonly.cash;
        var counter = MainScreen.Instance!.Part<CashCount>();
        Assert.True(counter.HasNewOffer);
        App.Click(counter.Rect);
        App.Advance(1);
        Assert.False(counter.HasNewOffer);
        Game.Buy(((BankScreen)Top).Offers.Single(card => card.Data.name == "welcomeBasket").BuyButton.Rect);
        Assert.Equal(cash + 60, Inventory.InstanceReadonly.cash);

        Game.RestartLater(Duration.Zero);
        App.Advance(3);
        Assert.DoesNotContain(PromoSystem.GetActiveBankPromos(BankType.Cash), offer => offer.Data.name == "welcomeBasket");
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
        Assert.Equal([picture], pictures.Intersect(["goldenFeed", "jeff", "william"]));
    }

    [Fact]
    public void CardsOfTheBankAreCountedOnceForEachVisit()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Count() > 1);
        int counted = 0;
        void Count(LogEntry entry)
        {
            if (entry.Message.StartsWith("[ANALYTICS CLIENT]") && entry.Message.Contains(nameof(DetailType.ViewPackage)))
                Interlocked.Increment(ref counted);
        }
        Log.Written += Count;
        try
        {
            for (int visit = 1; visit <= 2; visit++)
            {
                App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
                App.Advance(1);
                var bank = (BankScreen)Top;
                App.Click(bank.MoreOffers!.Rect);
                App.Advance(1);
                Assert.Equal(visit * (bank.Offers.Count() + bank.Packages.Count()), counted);
                App.Await(ScreenController.Instance.CloseAllScreens());
            }
        }
        finally
        {
            Log.Written -= Count;
        }
    }

    [Fact]
    public void PriceReturnsIfTheStoreIsUnavailable()
    {
        App.Click(MainScreen.Instance!.Part<MoneyCount>().Rect);
        App.Advance(1);
        var button = ((BankScreen)Top).Packages.First().BuyButton;
        string price = button.Text;
        IAPManager.Instance.InitializeProvider(null);
        App.Click(button.Rect);
        App.Advance(1);
        Assert.IsType<MessageBoxPopup>(Top);
        Assert.NotEqual(price, button.Text);
        ((MessageBoxPopup)Top).Close();
        App.Advance(1);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal(price, button.Text);
    }

    /// <summary>In the bank, the player gets not only diamonds, but also some of the missing planks.</summary>
    [Fact]
    public void MissingItemsAreCountedAgainAfterTheBank()
    {
        var plank = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "plank"), 1);
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        var asking = ScreenController.Screen<NeedResourcesPopup>()
            .Show(new NeedResourcesPopup.PopupData([plank.WithAmount(5)]))
            .WaitForResult<NeedResourcesPopup, bool>();
        App.Until(() => Top is NeedResourcesPopup { Locked: false });
        App.Advance(1);
        var button = ((NeedResourcesPopup)Top).BuyButton;
        App.Click(button.Rect);
        Game.VisitBank(ItemStack.Cash(100), plank.WithAmount(4));
        int price = SharedUtils.GetMissingCashCost([plank.WithAmount(5)]);
        Assert.Equal($"{price}", button.Price);
        App.Click(button.Rect);
        Assert.True(App.Await(asking));
        Assert.Equal((100 - price, 5), (Inventory.InstanceReadonly.cash, Inventory.InstanceReadonly.Count(plank)));
    }

    /// <summary>Opens the bank with the coin counter, chooses the smallest package, and answers the question whether to buy it.</summary>
    /// <param name="answer">The index of the button to click: 0 buys, and 1 cancels.</param>
    void Choose(int answer)
    {
        App.Click(MainScreen.Instance!.Part<MoneyCount>().Rect);
        App.Advance(1);
        App.Click(((BankScreen)Top).Packages.First().BuyButton.Rect);
        App.Advance(.5f);
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[answer].Rect);
        App.Advance(1.5f);
    }
}

/// <summary>Tests which offers the bank shows in front of its usual packages.</summary>
public class BankOfferTests
{
    /// <summary>A number is an offer with that price in dollars, "barn" the offer with materials for the barn, and "season" the golden pass.</summary>
    /// <param name="offers">All offers.</param>
    /// <param name="bank">The currency that the bank sells.</param>
    /// <param name="paid">The total amount that the player has spent so far, in dollars.</param>
    /// <param name="chosen">The offers that the bank shows.</param>
    [Theory]
    [InlineData("1 2 3", BankType.Money, 0, "1 2")]
    [InlineData("1 barn 2 3", BankType.Cash, 0, "1 barn")]
    [InlineData("1 2 3 20", BankType.Money, 10, "3 20")]
    [InlineData("1 2 15 20 50", BankType.Money, 10, "15 20")]
    [InlineData("1 2 3 20 barn", BankType.Cash, 10, "3 barn")]
    [InlineData("1 2 season", BankType.Cash, 0, "season 1")]
    [InlineData("1 2 season 20", BankType.Cash, 10, "season 20")]
    [InlineData("", BankType.Cash, 50, "")]
    public void BankShowsTwoSuitableOffers(string offers, BankType bank, float paid, string chosen)
    {
        var all = offers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => name switch
        {
            "barn" => new BankBarnOfferPromoData { name = name },
            "season" => new SeasonPassBankOfferPromoData { name = name, costInUSD = 5 },
            _ => new BankOfferPromoData { name = name, costInUSD = float.Parse(name) },
        }).Select(offer => new BankOfferPromoBehaviour(offer));
        Assert.Equal(chosen, string.Join(' ', BankOfferChoice.Choose(all, bank, paid).Select(offer => offer.Data.name)));
    }
}
