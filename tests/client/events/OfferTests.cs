using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests special offers for real money: who gets them, where they are shown, and what happens when they end.</summary>
public sealed class OfferTests : GameTests
{
    static MultiPromoButton Button => MainScreen.Instance!.Offers;

    [Fact]
    public void OfferOpensAutomaticallyOnceAndIsSoldOnce()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Advance(3);
        // Players who have never paid get no offer on the main screen.
        Assert.IsType<MainScreen>(Top);
        Assert.Null(Button.Shown);

        Allow("diamondDays");
        PromoSystem.Init();
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);
        Game.RestartLater(Duration.Hours(1));
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal("diamondDays", Button.Shown?.Data.name);

        int cash = Inventory.InstanceReadonly.cash;
        App.Click(Button.Target);
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Game.Buy(((PromoScreen)Top).Current!.Object.GetBelow<PromoBuyButtonRenderer>()!.Button.Rect);
        Assert.Equal(cash + 230, Inventory.InstanceReadonly.cash);
        Assert.IsType<MainScreen>(Top);
        Assert.Null(Button.Shown);
    }

    [Fact]
    public void OfferForMissingCoinsDoesntExceedTheMissingAmount()
    {
        Allow("missingCoins");
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        UserGlobal.EnsureEnough(ItemStack.Money(100_000), LocationType.Main).Forget();
        App.Until(() => Top is NotEnoughResourcesPopup);
        App.Advance(1);
        App.Click(new Vector2(40, 500));
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        var offer = (MoneyDeficitPromoBehaviour)((PromoScreen)Top).Current!.promoData!.promo!;
        Assert.InRange(offer.AwardCurrency.amount, 1, DeficitCalculator.CalculateDeficit(ItemStackCurrency.Money) - Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void DiamondOfferIsAlsoSoldInTheBank()
    {
        Allow("diamondDays");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        App.Until(() => Top is PromoScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        int cash = Inventory.InstanceReadonly.cash;
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Money));
        Assert.False(((BankScreen)Top).Sale.Object.Active);
        App.Await(((BankScreen)Top).Setup(BankType.Cash));
        App.Advance(1);
        App.Click(((BankScreen)Top).Sale.Rect);
        App.Until(() => Top is CurrencyOfferPromoScreen);
        App.Advance(1);
        Game.Buy(((CurrencyOfferPromoScreen)Top).BuyButton.Rect);
        Assert.Equal(cash + 230, Inventory.InstanceReadonly.cash);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void MissingBoardsLeadToTheDailyOfferUntilItIsSold()
    {
        Allow("boardsOfTheDay");
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Button.Shown != null);
        var load = ((DailyOfferMaterialsPromoBehaviour)Button.Shown!).Data.Items.First().item;
        int before = Inventory.InstanceReadonly.Count(load);
        ScreenController.Screen<NeedResourcesPopup>().Show(new NeedResourcesPopup.PopupData([load.WithAmount(before + load.amount + 1)])).Forget();
        App.Until(() => Top is NeedResourcesPopup);
        App.Advance(1);
        App.Click(((NeedResourcesPopup)Top).Offer.Rect);
        App.Until(() => Top is BankOfferPromoScreen);
        App.Advance(1);
        Game.Buy(((BankOfferPromoScreen)Top).BuyButton.Rect);
        Assert.Equal(before + load.amount, Inventory.InstanceReadonly.Count(load));
        // The player still lacks one item. But the popup shows no offer any more, because the player has already bought today's.
        Assert.False(((NeedResourcesPopup)Top).Offer.Object.Active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Click(Button.Target);
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Assert.False(Top.Object.GetBelow<PromoBuyButtonRenderer>(inactive: true)!.Object.IsLive);
    }

    /// <summary>A daily offer is renewed only when screens can open automatically. Until then, the button must not count down to a time that has passed.</summary>
    [Fact]
    public void OutdatedDailyOfferShowsNoTime()
    {
        Allow("boardsOfTheDay");
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Button.Shown != null);
        var time = Button.Object.GetBelow<TimeLabel>()!;
        Assert.True(time.Object.IsLive);
        using (AutoScreenSystem.Lock())
        {
            Game.GoTo(Button.Shown!.TimeRange!.Value.end + Duration.Minutes(1));
            App.Advance(1);
            Assert.False(time.Object.IsLive);
        }
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => time.Object.IsLive);
    }

    [Fact]
    public void GoldenFeedInAPenLeadsToItsOffer()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        Assert.Null(FindGoldenFeed());
        Allow("goldenSacks");
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Days(8));
        App.Until(() => PromoSystem.GetActivePromosForMainScreen(PromoLocationType.Home).Any());

        var feed = FindGoldenFeed()!;
        Assert.True(feed.HasPlus);
        App.Click(feed.Rect);
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Game.Buy(((PromoScreen)Top).Current!.Object.GetBelow<PromoBuyButtonRenderer>()!.Button.Rect);

        feed = FindGoldenFeed()!;
        Assert.False(feed.HasPlus);
        App.Click(feed.Rect);
        App.Advance(1);
        Assert.All(((AnimalsScreen)Top).Animals.Where(animal => animal.IsBought), animal => Assert.True(animal.Recipe!.IsGoldenFeed));

        ProductionItemView? FindGoldenFeed()
        {
            App.Await(ScreenController.Screen<AnimalsScreen>()
                .Show(WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().First()));
            App.Advance(1);
            return ((AnimalsScreen)Top).Tools.SingleOrDefault(tool => tool.Tool!.Data!.IsGoldenFeed);
        }
    }

    /// <summary>The offer's screen lists the awards that the player gets immediately. After the purchase, the golden pass isn't offered any more.</summary>
    [Fact]
    public void SeasonStartPackIncludesTheGoldenPassAndTwoStages()
    {
        var tip = ReadAboutThePack();
        // The pack's sixty points complete stages 1 and 2. Its golden pass adds the golden awards of stages 0 to 2.
        Assert.Equal([(0, true), (1, true), (2, true), (1, false), (2, false)], tip.Awards.Select(award => (award.index, award.isGold)));
        Game.Buy(tip.BuyButton.Rect);
        Assert.Equal((true, 2), (SeasonPass.InstanceReadonly.progress!.HasGoldenPass, SeasonPass.InstanceReadonly.progress.lastCompletedStage));
        Assert.Null(Button.Shown);
        Assert.Empty(PromoSystem.GetActiveBankPromos(BankType.Cash));
    }

    [Fact]
    public void ExpiredSeasonPackCantBeBoughtFromItsTip()
    {
        var tip = ReadAboutThePack();
        App.Await(new EndOffer { offer = "goldenStart" }.WaitForServerApprove());
        App.Click(tip.BuyButton.Rect);
        App.Advance(2);
        Assert.False(IAPManager.Instance.IsPurchaseInProgress);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The player has opened the window in the bank. Only the window closes, and the bank no longer shows the offer.</summary>
    [Theory]
    [InlineData("welcomeBasket", typeof(BankOfferInfoPopUp))]
    [InlineData("diamondDays", typeof(CurrencyOfferPromoScreen))]
    public void WindowOfAnOfferClosesWhenTheOfferEnds(string name, Type window)
    {
        Allow(name);
        App.Await(new SetSpentMoney { ltv = name == "welcomeBasket" ? 0 : 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Top is PromoScreen || PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        var bank = (BankScreen)Top;
        App.Click((bank.Offers.SingleOrDefault()?.InfoButton ?? (UIComponent)bank.Sale).Rect);
        App.Until(() => Top.GetType() == window && !Top.Locked);
        App.Await(new EndOffer { offer = name }.WaitForServerApprove());
        App.Advance(1);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal((0, false), (bank.Offers.Count(), bank.Sale.Object.Active));
    }

    /// <summary>The offer ends while the store is asking the player to confirm the purchase. Then the player cancels.</summary>
    [Theory]
    [InlineData("diamondDays")]
    [InlineData("welcomeBasket")]
    public void OfferThatEndsDuringAPurchaseIsntSoldAnyMore(string name)
    {
        Allow(name);
        App.Await(new SetSpentMoney { ltv = name == "welcomeBasket" ? 0 : 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Top is PromoScreen || PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
        if (Top is not PromoScreen)
            App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        var store = new ScriptedStore();
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(store));
        App.Click(((UIComponent?)Top.Object.GetBelow<PromoBuyButtonRenderer>()?.Button ?? ((BankScreen)Top).Offers.Single().BuyButton).Rect);
        App.Until(() => store.Asked != null);
        App.Await(new EndOffer { offer = name }.WaitForServerApprove());
        App.Advance(1);
        store.Refuse();
        App.Advance(2);
        Assert.True(Top is MainScreen || Top is BankScreen bank && !bank.Offers.Any());
    }

    /// <summary>An offer with <c>dryRun</c> runs only to count the players who would get it.</summary>
    [Fact]
    public void DryRunOfferIsHiddenAndDoesntBlockOtherOffers()
    {
        Allow("diamondDays", "royalKennel");
        var trial = GameData.All<CurrencyOfferPromoData>().Single(offer => offer.name == "diamondDays");
        var next = GameData.All<CashTreeOfferPromoData>().Single(offer => offer.name == "royalKennel");
        trial.dryRun = true;
        // Removes the requirements with which these two offers exclude each other.
        trial.purchasePromoRequirements.promoRequirements = next.purchasePromoRequirements.promoRequirements = [];
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(trial));
        App.Until(() => Top is PromoScreen);
        Assert.Same(next, ((PromoScreen)Top).Current!.promoData!.promo!.Data);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        Assert.False(((BankScreen)Top).Sale.Object.Active);
    }

    [Fact]
    public void MigrationButtonIsVisibleWhileItsPromotionRuns()
    {
        Assert.False(MainScreen.Instance!.Migration.IsShown);
        Allow("farrowind");
        PromoSystem.Init();
        App.Until(() => MainScreen.Instance!.Migration.IsShown);
        App.Advance(1);
        App.Click(MainScreen.Instance!.Migration.Rect);
        App.Until(() => Top is FarrowindMigrationScreen);
        App.Advance(1);
        App.Click(((FarrowindMigrationScreen)Top).CopyPromoCodeButton.Rect);
        Assert.Equal(GlobalConfigs.Instance.farrowindPromoCode, Engine.App.Platform.Clipboard);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);
        Game.GoTo(GameTime.time + Duration.Days(8));
        App.Until(() => !MainScreen.Instance!.Migration.IsShown);
    }

    /// <summary>Enables the promotions with these names and disables all others.</summary>
    internal static void Allow(params string[] offers)
    {
        foreach (var data in GameData.All<PromoData>())
            data.enabled.settingsEnabled = offers.Contains(data.name);
    }

    SeasonPassOfferTipScreen ReadAboutThePack()
    {
        Allow("goldenWalk", "goldenStart");
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        App.Until(() => Button.Shown != null && PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        App.Click(Button.Target);
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        App.Click(Top.Object.GetBelow<PromoSeasonPassTipButtonRenderer>()!.Button.Rect);
        App.Until(() => Top is SeasonPassOfferTipScreen);
        App.Advance(1);
        return (SeasonPassOfferTipScreen)Top;
    }

    /// <summary>Ends an offer as if its time had run out.</summary>
    sealed class EndOffer : Module<Promotions>.Request
    {
        public string offer = "";

        protected override void Process(Promotions promotions) =>
            promotions.CompleteProgressWith(promotions.progress.Values.Single(running => running.Data.name == offer), PromoCompleteMode.Timeout);
    }

    /// <summary>Sets how much real money the player has spent so far.</summary>
    internal sealed class SetSpentMoney : Module<Payments>.Request
    {
        public float ltv;

        protected override void Process(Payments payments) => payments.ltv = ltv;
    }
}
