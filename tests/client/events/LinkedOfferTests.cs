using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests special offers that players find elsewhere than on the main screen: where they lack something, and in the bank.</summary>
public sealed class LinkedOfferTests : GameTests
{
    [Fact]
    public void OfferForMissingCoinsDoesntExceedTheMissingAmount()
    {
        Game.RestartWithOffers(["missingCoins"], level: 12);
        // Without a reason, the offer doesn't open.
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);

        TryToSpendTooManyCoins();
        var offer = (MoneyDeficitPromoBehaviour)WaitFor<PromoScreen>().Current!.promoData!.promo!;
        int missing = DeficitCalculator.CalculateDeficit(ItemStackCurrency.Money) - Inventory.InstanceReadonly.money;
        Assert.InRange(offer.AwardCurrency.amount, 1, missing);
    }

    [Fact]
    public void MissingBoardsLeadToTheDailyOfferUntilItIsSold()
    {
        Game.RestartWithOffers(["boardsOfTheDay"]);
        App.Until(() => OfferSteps.Button.Shown != null);
        var boards = ((DailyOfferMaterialsPromoBehaviour)OfferSteps.Button.Shown!).Data.Items.First().item;
        int before = Inventory.InstanceReadonly.Count(boards);
        // The player needs one more than the offer contains.
        ShowMissing(boards.WithAmount(before + boards.amount + 1));
        App.Click(WaitFor<NeedResourcesPopup>().Offer.Rect);
        Game.Buy(WaitFor<BankOfferPromoScreen>().BuyButton.Rect);
        Assert.Equal(before + boards.amount, Inventory.InstanceReadonly.Count(boards));
        // The popup shows no offer any more, because the player has already bought today's.
        Assert.False(((NeedResourcesPopup)Top).Offer.Object.Active);

        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Click(OfferSteps.Button.Target);
        var buyButton = WaitFor<PromoScreen>().Object.GetBelow<PromoBuyButtonRenderer>(inactive: true)!;
        Assert.False(buyButton.Object.IsLive);
    }

    [Fact]
    public void GoldenFeedInAPenLeadsToItsOffer()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        Assert.Null(FindGoldenFeed());

        StartOfferOfGoldenFeed();
        var feed = FindGoldenFeed()!;
        Assert.True(feed.HasPlus);
        App.Click(feed.Rect);
        Game.Buy(WaitFor<PromoScreen>().GetBuyButton());

        feed = FindGoldenFeed()!;
        Assert.False(feed.HasPlus);
        ClickAndWait(feed.Rect);
        var animals = ((AnimalsScreen)Top).Animals.Where(animal => animal.IsBought);
        Assert.All(animals, animal => Assert.True(animal.Recipe!.IsGoldenFeed));
    }

    [Fact]
    public void DiamondOfferIsAlsoSoldInTheBank()
    {
        Game.RestartWithOffers(["diamondDays"]);
        App.Until(() => Top is PromoScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        int cash = Inventory.InstanceReadonly.cash;

        // The offer is only beside the diamonds, not beside the coins.
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Money));
        var bank = (BankScreen)Top;
        Assert.False(bank.Sale.Object.Active);
        App.Await(bank.Setup(BankType.Cash));
        App.Advance(1);
        App.Click(bank.Sale.Rect);

        Game.Buy(WaitFor<CurrencyOfferPromoScreen>().BuyButton.Rect);
        int diamonds = GameData.All<CurrencyOfferPromoData>().Single(offer => offer.name == "diamondDays").currencyAmount;
        Assert.Equal(cash + diamonds, Inventory.InstanceReadonly.cash);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>Tries to pay more coins than the player has, and closes the popup that says so.</summary>
    void TryToSpendTooManyCoins()
    {
        UserGlobal.EnsureEnough(ItemStack.Money(100_000), LocationType.Main).Forget();
        WaitFor<NotEnoughResourcesPopup>();
        // A click beside the popup closes it.
        App.Click(new Vector2(40, 500));
    }

    /// <summary>Opens the popup that appears when the player lacks materials.</summary>
    static void ShowMissing(ItemStack needed) => ScreenController.Screen<NeedResourcesPopup>().Show(new NeedResourcesPopup.PopupData([needed])).Forget();

    /// <summary>Restarts the game at a time at which the offer is available: more than a week after the player has joined the season.</summary>
    void StartOfferOfGoldenFeed()
    {
        Game.RestartWithOffers(["goldenSacks"]);
        Game.RestartLater(Duration.Days(8));
        App.Until(() => PromoSystem.GetActivePromosForMainScreen(PromoLocationType.Home).Any());
    }

    /// <summary>Opens the first pen, and returns the golden feed among its tools. Null if the player has none and can't buy any.</summary>
    ProductionItemView? FindGoldenFeed()
    {
        var pen = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        App.Await(ScreenController.Screen<AnimalsScreen>().Show(pen));
        App.Advance(1);
        return ((AnimalsScreen)Top).Tools.SingleOrDefault(tool => tool.Tool!.Data!.IsGoldenFeed);
    }
}
